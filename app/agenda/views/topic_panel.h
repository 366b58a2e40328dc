#pragma once

// Below a topic's text: which tool it runs, and three buttons, whose commands the editor around it answers.

#include "app/agenda/data/agn_document.h"
#include "core/dialogs/dialog_base.h"

class AgnTopicDsp : public TDialog
{
public:
    static constexpr uint32_t Buttons[] = {5624, 5625, 3411}; // settings, new tool, from a template

    AgnTopicDsp(TWindow& editor, const AgnSetDocument& agenda);

    void Refresh(const Topic& topic);

    bool PreProcessMsg(TMessage& message) override;
    void EvCommand(uint32_t id, int code) override;
    void CmOk() override {} // it closes with the editor
    void CmCancel() override {}

private:
    const AgnSetDocument& Agenda;
};

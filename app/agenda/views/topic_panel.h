#pragma once

// Below a topic's text: which tool it runs, and three buttons, whose commands the editor around it answers.

#include "app/agenda/data/agn_document.h"
#include "core/dialogs/bases/dialog_base.h"

class AgnTopicDsp : public TDialog
{
public:
    static constexpr uint32_t SettingsButton = 5624, NewToolButton = 5625, TemplateButton = 3411;
    static constexpr uint32_t Buttons[] = {SettingsButton, NewToolButton, TemplateButton};

    AgnTopicDsp(TWindow& editor, const AgnSetDocument& agenda);

    void Refresh(const Topic& topic);

    bool PreProcessMsg(TMessage& message) override;

private:
    const AgnSetDocument& Agenda;
};

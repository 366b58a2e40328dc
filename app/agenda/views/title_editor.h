/*
 * Keeps no copy of the title: the field is filled straight from the document's Behaviors, and Save
 * writes back there.
 */
#pragma once

// Edits the title that stands above the topics.

#include "app/agenda/views/agn_edit_view.h"
#include "core/richtext/editor/field_editors.h"

class AgnEditTitleVw : public AgnBaseEditVw
{
public:
    explicit AgnEditTitleVw(AgnSetDocument& agenda);

private:
    void LoadEditors() override { Field.SetEditor(Agenda.Behaviors.Title); }
    bool Save() override;
    void ApplyLook() override;
    void Layout(const TRect& screen) override;

    SpcDspTitle Field;
};

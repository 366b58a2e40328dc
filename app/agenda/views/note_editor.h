/*
 * Holds the id of the topic, a copy of it for display, and the note as text between loading and
 * saving.
 */
#pragma once

// Edits the note of one topic, whose text stands above it.

#include "app/agenda/views/agn_edit_view.h"
#include "core/richtext/editor/field_editors.h"
#include "info/pollscreens/screens/layouts.h"

class AgnEditNoteVw : public AgnBaseEditVw
{
public:
    explicit AgnEditNoteVw(AgnSetDocument& agenda);

    void Paint(TDC& dc, bool erase, const TRect& area) override;

private:
    // Once the editor is leaving it answers no, so a notice that the topic was deleted does not
    // abandon it a second time.
    bool ShowsRecord(int id) override { return !Leaving && id == TopicId; }
    int EditedTopic() const override { return TopicId; }
    bool LoadRecord() override;
    void LoadEditors() override { Field.SetEditor(Note); }
    bool Save() override;
    void ApplyLook() override;
    void Layout(const TRect& screen) override;

    SpcNoteEditor Field;
    const int TopicId;
    Topic Shown;
    std::string Note;
    ListLayout Places;
};

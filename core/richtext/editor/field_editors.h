#pragma once
// An editor for each rich-text field of the records. `SetEditor` shows the field; `GetEditor` stores the text in it,
// and answers false when the field holds only its beginning: the writer was told then, and the editor stays modified.

#include "core/richtext/editor/spc_edit.h"
#include "records/choice.h"
#include "records/stem.h"

class FieldEditor : public SpcEdit
{
protected:
    enum class Enter
    {
        StartsItem,
        GoesToParent
    };
    FieldEditor(TWindow* parent, uint32_t id, const TRect& bounds, int sizeRestriction, Enter enter);

    template <size_t Size>
    bool Store(TextField<Size>& field, const RichText& content)
    {
        std::string text;
        bool whole = Store(text, Size, content);
        field = text;
        return whole;
    }
    template <size_t Size>
    bool Store(TextField<Size>& field)
    {
        return Store(field, Content);
    }
    bool Store(std::string& text, size_t fieldSize, const RichText& content);
    bool Store(std::string& text, size_t fieldSize) { return Store(text, fieldSize, Content); }
};

// Of a record with one text.
template <class Record, int SizeRestriction>
class RecordTextEditor : public FieldEditor
{
public:
    RecordTextEditor(TWindow* parent, uint32_t id, const TRect& bounds = {})
        : FieldEditor(parent, id, bounds, SizeRestriction, Enter::GoesToParent)
    {
    }
    void SetEditor(const Record& record) { SetTextFormatted(record.Text); }
    bool GetEditor(Record& record) { return Store(record.Text); }
};
using SpcStemEditor = RecordTextEditor<tWSTEM0x01_tag, 1024>;
using SpcPromptEditor = RecordTextEditor<tWPROMPT0x01_tag, 256>;

// Of one field of a record: a title, the topic of an agenda, the text that ends a list.
class SpcTitleEditor : public FieldEditor
{
public:
    SpcTitleEditor(TWindow* parent, uint32_t id, const TRect& bounds = {})
        : FieldEditor(parent, id, bounds, 1024, Enter::GoesToParent)
    {
    }
    void SetEditor(const TextField<1024>& text) { SetTextFormatted(text); }
    bool GetEditor(TextField<1024>& text) { return Store(text); }
};
using SpcDspTitle = SpcTitleEditor;
using SpcEndSegmentEditor = SpcTitleEditor;

class SpcNoteEditor : public FieldEditor
{
public:
    SpcNoteEditor(TWindow* parent, uint32_t id, const TRect& bounds = {});
    void SetEditor(const std::string& note) { SetTextFormatted(note); }
    bool GetEditor(std::string& note) { return Store(note, 1024); }
};

// The labels of a choice scale, one item for each key.
class SpcChoiceEditor : public FieldEditor
{
public:
    SpcChoiceEditor(TWindow* parent, uint32_t id, const TRect& bounds = {})
        : SpcChoiceEditor(parent, id, bounds, Enter::StartsItem)
    {
    }
    virtual void SetEditor(const tWCHOICE0x04_tag& choice, bool numbers = true);
    virtual bool GetEditor(tWCHOICE0x04_tag& choice, int lowest = -1, int highest = -1);

protected:
    SpcChoiceEditor(TWindow* parent, uint32_t id, const TRect& bounds, Enter enter);
};

// Also sets the keys of the choice: as many as there are items. `numbers`: items are numbered as the keys, not
// lettered. Blank items at the end are not stored.
class SpcKyLblChoiceEditor : public SpcChoiceEditor
{
public:
    using SpcChoiceEditor::SpcChoiceEditor;
    void SetEditor(const tWCHOICE0x04_tag& choice, bool numbers = true) override;
    bool GetEditor(tWCHOICE0x04_tag& choice, int lowest = -1, int highest = -1) override;
};

// Groups have the keys 1 to 9.
class SpcGrpChoiceEditor : public SpcKyLblChoiceEditor
{
public:
    SpcGrpChoiceEditor(TWindow* parent, uint32_t id, const TRect& bounds = {});
    void SetEditor(const tWCHOICE0x04_tag& choice, bool numbers = true) override;
};

// One text for a scale from its lowest key, 0 or 1, to its highest.
class SpcMaxKeyChoiceEditor : public SpcChoiceEditor
{
public:
    SpcMaxKeyChoiceEditor(TWindow* parent, uint32_t id, const TRect& bounds = {})
        : SpcChoiceEditor(parent, id, bounds, Enter::GoesToParent)
    {
    }
    bool GetEditor(tWCHOICE0x04_tag& choice, int lowest, int highest) override;
};

// One side of a paired comparison; both are stored in the key labels of one choice.
class SpcPrdCmpLabelEditor : public FieldEditor
{
public:
    SpcPrdCmpLabelEditor(TWindow* parent, uint32_t id, const TRect& bounds = {})
        : FieldEditor(parent, id, bounds, 512, Enter::GoesToParent)
    {
        Rules.Horizontal = TextAlign::Center; // as over its frame on the vote screen
        Rules.Vertical = VertAlign::Middle;
    }
    friend bool GetEditor(tWCHOICE0x04_tag& choice, SpcPrdCmpLabelEditor& first, SpcPrdCmpLabelEditor& second);
};
void SetEditor(tWCHOICE0x04_tag& choice, SpcPrdCmpLabelEditor& first, SpcPrdCmpLabelEditor& second);
bool GetEditor(tWCHOICE0x04_tag& choice, SpcPrdCmpLabelEditor& first, SpcPrdCmpLabelEditor& second);

#pragma once
// The controls of dialogs and views. One made with the number of a control that its dialog's resource describes takes
// that place, that text and those settings; one made with a rectangle stands by itself in any window.

#include "platform/window/window.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class QComboBox;
class TValidator;

class TControl : public TWindow
{
public:
    TControl(TWindow* parent, uint32_t id, std::string_view text = {}, const TRect& bounds = {});
    ~TControl() override;
    void SetTitle(std::string_view text) override;
    bool Find(TMessage& message) override;

    // The toolkit's widget, which holds the content: it can be filled before Create and read after closing. Null for a
    // control that draws itself.
    QWidget* Widget() const;

protected:
    QWidget* MakeWidget(QWidget* parent) override;
    virtual QWidget* NewWidget() { return nullptr; }
    void DropWidget(); // another kind is needed; the text stays

private:
    struct ControlImpl;
    std::unique_ptr<ControlImpl> Control;
};

class TStatic : public TControl
{
public:
    using TControl::TControl;
    std::string GetText() const { return Title(); }
    void SetText(std::string_view text) { SetTitle(text); }
    void SetAlign(TextAlign align);
    void SetPicture(uint32_t picture, int size = 32); // in place of the text
    void Clear() { SetText(""); }

protected:
    QWidget* NewWidget() override;
};

class TGroupBox : public TControl
{
public:
    using TControl::TControl;

protected:
    QWidget* NewWidget() override;
};

class TButton : public TControl
{
public:
    using TControl::TControl;
    void SetDefault(bool on);
    void SetPicture(uint32_t picture); // glyph button: the picture stands for the text, which becomes its tool-tip

protected:
    QWidget* NewWidget() override;
};

enum class CheckState
{
    Indeterminate = -1,
    Unchecked = 0,
    Checked = 1
};

class TCheckBox : public TControl
{
public:
    using TControl::TControl;
    CheckState GetCheck() const;
    void SetCheck(CheckState state);
    void SetThreeState(bool on); // a click reaches the third state, too

protected:
    QWidget* NewWidget() override;
};

class TRadioButton : public TControl // one of its group
{
public:
    using TControl::TControl;
    bool IsChecked() const;
    void Check();
    void Uncheck();

protected:
    QWidget* NewWidget() override;
};

class TEdit : public TControl
{
public:
    // `limit`: how many characters can be typed, 0 for no limit.
    TEdit(TWindow* parent, uint32_t id, int limit = 0, std::string_view text = {}, const TRect& bounds = {},
          bool multiLine = false);
    ~TEdit() override;

    std::string GetText() const;
    std::string GetStrippedText() const; // without blanks around
    void SetText(std::string_view text);
    void Clear() { SetText(""); }
    void Insert(std::string_view text);
    void SetLimit(int characters);
    void SetManyLines(bool on);
    void SetReadOnly(bool on);
    void SetPassword(bool on);
    void SetFrame(bool on);
    void SetColors(TColor text, TColor background);
    std::pair<int, int> GetSelection() const;
    void SetSelection(int from, int to); // to -1: the end
    bool IsModified() const;
    void ClearModify();

    void SetValidator(std::unique_ptr<TValidator> validator);
    TValidator* Validator() const;
    bool IsValid(bool reportError = false);
    bool CanClose() override;
    void SetTitle(std::string_view text) override;
    bool Find(TMessage& message) override;

protected:
    QWidget* NewWidget() override;
    virtual void EvKillFocus(TFocusEvent& event); // has the text judged, see validator.h
    void TextChanged();
    void Judge();
    void CallBack();
    struct EditImpl;
    std::unique_ptr<EditImpl> Edit;

private:
    void CmUndo();
    void CeUndo(TCommandEnabler& enabler);
    void CmCut();
    void CeCut(TCommandEnabler& enabler);
    void CmCopy();
    void CeCopy(TCommandEnabler& enabler);
    void CmPaste();
    void CePaste(TCommandEnabler& enabler);
    void CmDelete();
    void CmClear();
    void CeClear(TCommandEnabler& enabler);
};

// Entries with a text and a value as wide as a pointer.
class TListControl : public TControl
{
public:
    using TControl::TControl;
    virtual int AddString(std::string_view text, intptr_t data = 0); // its index, in a sorted list where it belongs
    virtual int InsertString(int index, std::string_view text, intptr_t data = 0);
    virtual void DeleteString(int index);
    virtual void ClearList();
    int GetCount() const;
    std::string GetString(int index) const;
    intptr_t GetItemData(int index) const;
    void SetItemPicture(int index, const TBitmap& picture); // in front of the text
    int GetSelIndex() const;                                // -1 none
    void SetSelIndex(int index);                            // tells nobody
    std::string GetSelString() const;
    int FindString(std::string_view beginning, int after = -1) const;
    int FindExactString(std::string_view text, int after = -1) const;
    void SetSorted(bool on);

protected:
    struct Entries; // the host's list behind it
    virtual Entries& List() const = 0;
};

class TListBox : public TListControl
{
public:
    TListBox(TWindow* parent, uint32_t id, const TRect& bounds = {}, bool multiSelect = false);
    ~TListBox() override;
    void SetManySelect(bool on);
    void SetReadOnly(); // it only shows its entries
    std::vector<int> GetSelIndexes() const;
    void SetSel(int index, bool selected);
    bool IsSelected(int index) const;
    int GetTopIndex() const;
    void SetTopIndex(int index);
    void SetTabStops(const std::vector<int>& characters); // columns for texts with tabs

protected:
    QWidget* NewWidget() override;
    Entries& List() const override;
    struct ListImpl;
    std::unique_ptr<ListImpl> Box;
};

class TComboBox : public TListControl
{
public:
    enum class Kind
    {
        DropDown,
        DropDownList
    }; // DropDownList: no text but that of an entry
    TComboBox(TWindow* parent, uint32_t id, Kind kind = Kind::DropDownList, int limit = 0, const TRect& bounds = {});
    ~TComboBox() override;
    std::string GetText() const;
    void SetText(std::string_view text);
    void SetEditable(); // from DropDownList to DropDown
    void ShowList(bool show = true);

protected:
    QWidget* NewWidget() override;
    void MakeEditable(QComboBox& combo);
    Entries& List() const override;
    struct ComboImpl;
    std::unique_ptr<ComboImpl> Box;
};

// A number with arrows that step through a range; `buddy` is the edit that shows it, if any.
class TUpDown : public TControl
{
public:
    TUpDown(TWindow* parent, uint32_t id, TEdit* buddy = nullptr, const TRect& bounds = {});
    ~TUpDown() override;
    void SetBuddy(TEdit* edit);
    void SetRange(int low, int high);
    int GetPos() const;
    void SetPos(int position);
    void Step(int by); // as an arrow does

protected:
    QWidget* NewWidget() override;
    struct UpDownImpl;
    std::unique_ptr<UpDownImpl> State;
};

class TSlider : public TControl
{
public:
    using TControl::TControl;
    void SetRange(int low, int high, int tick = 1);
    int GetPosition() const;
    void SetPosition(int position);

protected:
    QWidget* NewWidget() override;
};

class TGauge : public TControl
{
public:
    using TControl::TControl;
    void SetRange(int low, int high);
    void SetValue(int value);

protected:
    QWidget* NewWidget() override;
};

class TScrollBar : public TControl // tells with msg::HScroll and VScroll
{
public:
    TScrollBar(TWindow* parent, uint32_t id, ::ScrollBar direction, const TRect& bounds = {});
    static int Thickness(); // of the desktop's scroll bars
    void SetInfo(const TScrollInfo& info);

protected:
    QWidget* NewWidget() override;
    ::ScrollBar Direction;
};

class TTabControl : public TControl
{
public:
    using TControl::TControl;
    int Add(std::string_view label);
    void SetLabel(int index, std::string_view label);
    std::string Label(int index) const;
    void Delete(int index);
    int GetCount() const;
    int GetSel() const;
    void SetSel(int index); // tells nobody

protected:
    QWidget* NewWidget() override;
};

class TTreeWindow : public TControl
{
public:
    using Node = uint32_t; // 0: none, the root's parent
    TTreeWindow(TWindow* parent, uint32_t id, const TRect& bounds = {});
    ~TTreeWindow() override;
    Node Add(Node parent, std::string_view text, intptr_t data = 0, uint32_t picture = 0);
    void Delete(Node node); // and all below it
    void Clear();
    Node GetSel() const;
    void Select(Node node);
    void Expand(Node node, bool open = true);
    std::string GetText(Node node) const;
    void SetText(Node node, std::string_view text);
    intptr_t GetItemData(Node node) const;
    Node ParentOf(Node node) const;
    Node FirstChild(Node node = 0) const;
    Node NextSibling(Node node) const;
    void SetExpandable(Node node); // can be opened before anything is below it

protected:
    virtual void Expanding(Node node) {} // the time to add what is below it
    QWidget* NewWidget() override;
    struct TreeImpl;
    std::unique_ptr<TreeImpl> Tree;
};

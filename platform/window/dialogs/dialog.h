#pragma once
// A window made from a dialog resource. `Execute` runs it and answers the number of the button that closed it.

#include "platform/window/controls/controls.h"
#include "platform/window/window.h"

#include <string>
#include <string_view>
#include <vector>

namespace resource {
struct DialogText;
}

// Buttons that every dialog knows.
namespace control {
inline constexpr uint32_t Ok = 1, Cancel = 2, Abort = 3, Retry = 4, Ignore = 5, Yes = 6, No = 7, Close = 8, Help = 9;
inline constexpr uint32_t Apply = 3001, Browse = 3026;
} // namespace control

class TDialog : public TWindow
{
public:
    TDialog(TWindow* parent, uint32_t templateId, TModule* module = nullptr);
    ~TDialog() override;

    virtual int Execute();  // modal; -1 when no module holds the template
    bool Create() override; // beside the others: for dialogs that stay open, and for panels inside another window
    bool IsModal() const;
    uint32_t TemplateId() const;

    void SetupWindow() override; // runs before the window shows
    void CleanupWindow() override;
    bool Find(TMessage& message) override;
    void CloseWindow(int result = control::Cancel) override; // ends Execute with the result when CanClose agrees
    void Destroy(int result = control::Cancel) override;
    virtual void CmOk(); // closes with 1
    virtual void CmCancel();
    // A button that no table answers closes the dialog with its number when it is one of 1 to 8.
    virtual void EvCommand(uint32_t id, int code);

    // Any control of the resource by its number, also without an object of its own.
    TWindow* Item(uint32_t id) const;
    std::string GetItemText(uint32_t id) const;
    void SetItemText(uint32_t id, std::string_view text);
    void EnableItem(uint32_t id, bool on = true);
    void ShowItem(uint32_t id, bool on = true); // what is hidden keeps its place
    CheckState GetItemCheck(uint32_t id) const;
    void SetItemCheck(uint32_t id, CheckState state);
    void SetDefaultButton(uint32_t id);
    void SetClosingButton(uint32_t id); // what Escape and the frame's close button press: Cancel unless set
    // Lays a window of the caller's over the place that the resource keeps for it.
    void PlaceOver(uint32_t placeholder, TWindow& window);
    TSize NeededSize() const; // of the client, to show all that it contains

    struct DialogImpl;

protected:
    TDialog(TWindow* parent, resource::DialogText text, TModule* module); // for dialogs that no module holds
    virtual void Arranged();                                              // everything has its place
    virtual void FocusFirst();                                            // where typing begins
    std::unique_ptr<DialogImpl> Dialog;

private:
    bool CreateHidden();
    void Grow();
    void Center();
    void KeepOnScreen();
    void Replace(int right, int bottom);
    void MarkDefault();
    bool EvKeyLeft(TKeyEvent& event);
    void EvClose();
};

// Asks for one line of text, in control 4090 with the prompt 4091.
class TInputDialog : public TDialog
{
public:
    TInputDialog(TWindow* parent, std::string_view title, std::string_view prompt, std::string& text, int limit,
                 TModule* module = nullptr);
    void SetupWindow() override;
    void CmOk() override;

protected:
    std::string& Text;
    TEdit Edit;
};

// The plain box for programs without a dialog of their own. On a console the text goes to the error stream and the
// default button is the answer.
enum class BoxButtons
{
    Ok,
    OkCancel,
    YesNo,
    YesNoCancel,
    AbortRetryIgnore,
    RetryCancel
};
enum class BoxIcon
{
    None,
    Error,
    Warning,
    Information,
    Question
};
// For boxes of one's own: the number of the picture, and the buttons from the first to the last.
uint32_t PictureOfBox(BoxIcon icon);
const std::vector<uint32_t>& ButtonsOf(BoxButtons buttons);
uint32_t ClosingButtonOf(BoxButtons buttons); // what Escape presses, if it is there
uint32_t MessageBox(TWindow* parent, std::string_view text, std::string_view caption,
                    BoxButtons buttons = BoxButtons::Ok, BoxIcon icon = BoxIcon::None, uint32_t defaultButton = 0);

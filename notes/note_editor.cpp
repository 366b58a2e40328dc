/*
 * Edits one text file in a frame filled by a single edit control. NoteFile holds the path, the
 * line ends and the text as read, while the control holds what is being typed. The control's
 * modified mark links the parts: it enables saving, makes CanClose ask, and keeps ShowAgain from
 * replacing typed text. Save and SaveAs both end in Told, which clears the mark or reports the
 * failure.
 */
#include "notes/note_editor.h"

#include "notes/side_window.h"
#include "notes/texts.h"
#include "platform/window/application.h"
#include "platform/window/dialogs/choosers.h"
#include "platform/window/dialogs/dialog.h"

#include <algorithm>

namespace {

constexpr uint32_t save = 2, saveAs = 4, selectAll = 5;
constexpr int shortText = 15; // lines

uint32_t TextFor(FileError fault)
{
    // Failures without a text of their own share the general one.
    switch (fault) {
    case FileError::DiskFull:
        return text::DiskFull;
    case FileError::ReadOnly:
    case FileError::Denied:
        return text::MayNotWrite;
    default:
        return text::NotSaved;
    }
}

} // namespace

NoteEditor::NoteEditor(NoteFile file)
    : TFrameWindow(nullptr, {}), File(std::move(file)), Text(new TEdit(this, 100, 0, File.Text(), {}, true))
{
    SetIcon(picture::Notes);
    SetClientWindow(Text);
    SetMenu(Texts().Menu(2));
    SetAccelerators(Texts().Accelerators(2));
    SetBounds(AtTheSide({100, 75}, 6));
}

void NoteEditor::SetupWindow()
{
    TFrameWindow::SetupWindow();
    ShowName();
    Text->SetFrame(false);
    // The text just loaded counts as unchanged, so closing at once asks nothing.
    Text->ClearModify();
    // Line ends are counted, not lines: with 14 the cursor goes to the end, with 15 it stays at
    // the top.
    if (std::ranges::count(File.Text(), '\n') <
        shortText) { // a note goes on below its heading; a log is read from the top
        const int end = int(Text->GetText().size());
        Text->SetSelection(end, end);
    }
    Text->SetFocus();
}

void NoteEditor::ShowName()
{
    // Called again after SaveAs and ShowAgain, since both can change whether the file is
    // read-only, and the title and the control must agree with it.
    SetTitle(TextOf(File.IsReadOnly() ? text::ReadOnlyTitle : text::NotesTitle, File.Name()));
    Text->SetReadOnly(File.IsReadOnly());
}

bool NoteEditor::Find(TMessage& message)
{
    using Self = NoteEditor;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::CmSave, &Self::CeSave>(save),
        OnCommand<Self, &Self::CmSaveAs>(saveAs),
        OnCommand<Self, &Self::CmSelectAll>(selectAll),
    };
    return Answer(table, *this, message) || TFrameWindow::Find(message);
}

bool NoteEditor::PreProcessMsg(TMessage& message)
{
    auto* press = message.Id == msg::KeyDown ? static_cast<TKeyEvent*>(message.Event) : nullptr;
    // Tab with Ctrl or Shift, and Tab in a read-only text, keep their usual meaning.
    if (!press || press->Key != key::Tab || press->Ctrl || press->Shift || File.IsReadOnly())
        return TFrameWindow::PreProcessMsg(message);
    Text->Insert("\t");
    return true;
}

void NoteEditor::ShowAgain()
{
    BringToTop();
    NoteFile now;
    // The file is read into a second NoteFile, so a failed read leaves the present one alone. The
    // comparison is with the control, because File.Text() stays as first read even after a save.
    // Equal text is not set again.
    if (Text->IsModified() || now.Read(File.Path()) != FileError::None || now.Text() == Text->GetText())
        return;
    File = std::move(now);
    Text->SetText(File.Text());
    Text->ClearModify();
    ShowName();
}

// Saving.

void NoteEditor::CeSave(TCommandEnabler& enabler)
{
    enabler.Enable(Text->IsModified());
}

bool NoteEditor::Save()
{
    // The mark is cleared after a successful write and stays after a failed one, so the text still
    // counts as unsaved.
    return Told(File.Write(Text->GetText()));
}

bool NoteEditor::SaveAs()
{
    std::optional<std::string> path = ChooseFileToSave(this, {.Title = TextOf(text::SaveAsTitle),
                                                              .Filter = TextOf(text::Filter),
                                                              .Folder = host::FolderOf(File.Path()),
                                                              .Name = File.Name(),
                                                              .DefaultExt = "TXT"});
    // Without a chosen path nothing is written or reported. A failed write has been told by then,
    // and the title keeps the old name.
    if (!path || !Told(File.WriteAs(*path, Text->GetText())))
        return false;
    ShowName();
    return true;
}

bool NoteEditor::Told(FileError fault)
{
    if (fault == FileError::None) {
        Text->ClearModify();
        return true;
    }
    MessageBox(this, TextOf(TextFor(fault), File.Name()), TextOf(text::Notes), BoxButtons::Ok, BoxIcon::Error);
    return false;
}

bool NoteEditor::CanClose()
{
    if (!TFrameWindow::CanClose())
        return false;
    if (!Text->IsModified())
        return true;
    // No closes without saving, Yes closes if the save succeeds, and other answers keep the window
    // open. A failed save thus doesn't lose the text.
    uint32_t answer = MessageBox(this, TextOf(text::SaveChanges, File.Name()), TextOf(text::Notes),
                                 BoxButtons::YesNoCancel, BoxIcon::Question);
    return answer == control::No || (answer == control::Yes && Save());
}

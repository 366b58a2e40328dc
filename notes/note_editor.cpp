#include "notes/note_editor.h"

#include "notes/texts.h"
#include "platform/host/files.h"
#include "platform/window/application.h"
#include "platform/window/dialog.h"

namespace {

constexpr uint32_t save = 2;
constexpr TSize usualSize{620, 460};

std::string Replaced(std::string text, std::string_view from, std::string_view to)
{
    for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
        text.replace(at, from.size(), to);
    return text;
}

} // namespace

NoteEditor::NoteEditor(std::string path, std::string text)
    : TFrameWindow(nullptr, {}), Path(std::move(path)), Name(host::SplitPath(Path).Name + host::SplitPath(Path).Ext),
      Text(new TEdit(this, 100, 0, Replaced(std::move(text), "\r\n", "\n"), {}, true))
{
    SetTitle(Name + " - " + TextOf(text::Notes));
    SetClientWindow(Text);
    SetMenu(Texts().Menu(2));
    SetAccelerators(Texts().Accelerators(2));
    TRect area = screen::WorkArea();
    SetBounds({{area.right - usualSize.cx - 60, area.top + 60}, usualSize});
}

bool NoteEditor::Find(TMessage& message)
{
    using Self = NoteEditor;
    static constexpr TResponse<Self> table[] = {OnCommand<Self, &Self::CmSave, &Self::CeSave>(save)};
    return Answer(table, *this, message) || TFrameWindow::Find(message);
}

void NoteEditor::SetupWindow()
{
    TFrameWindow::SetupWindow();
    Text->ClearModify();
    Text->SetFocus();
}

void NoteEditor::CeSave(TCommandEnabler& enabler)
{
    enabler.Enable(Text->IsModified());
}

bool NoteEditor::Save()
{
    if (host::ReplaceFile(Path, Replaced(Text->GetText(), "\n", "\r\n")) == FileError::None) {
        Text->ClearModify();
        return true;
    }
    MessageBox(this, TextOf(text::NotSaved, Name), TextOf(text::Notes), BoxButtons::Ok, BoxIcon::Error);
    return false;
}

bool NoteEditor::CanClose()
{
    if (!TFrameWindow::CanClose())
        return false;
    if (!Text->IsModified())
        return true;
    uint32_t answer = MessageBox(this, TextOf(text::SaveChanges, Name), TextOf(text::Notes), BoxButtons::YesNoCancel,
                                 BoxIcon::Question);
    return answer == control::No || (answer == control::Yes && Save());
}

#pragma once
// Edits one plain text file.

#include "notes/note_file.h"
#include "platform/window/controls/controls.h"
#include "platform/window/frames/frame.h"

class NoteEditor : public TFrameWindow
{
public:
    explicit NoteEditor(NoteFile file);

    bool Find(TMessage& message) override;
    void SetupWindow() override;
    bool PreProcessMsg(TMessage& message) override; // the Tab key writes a tab
    bool CanClose() override;                       // asks about unsaved changes
    void ShowAgain(); // with what was written to the file meanwhile, unless something was typed

private:
    void ShowName();
    bool Save();
    bool SaveAs();
    bool Told(FileError fault); // true when there is nothing to tell
    void CmSave() { Save(); }
    void CeSave(TCommandEnabler& enabler);
    void CmSaveAs() { SaveAs(); }
    void CmSelectAll() { Text->SetSelection(0, -1); }

    NoteFile File;
    TEdit* Text;
};

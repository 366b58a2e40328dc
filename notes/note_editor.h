#pragma once
// Edits one plain text file. Lines end as on the machines where the files come from.

#include "platform/window/controls.h"
#include "platform/window/frame.h"

#include <string>

class NoteEditor : public TFrameWindow
{
public:
    NoteEditor(std::string path, std::string text);

    bool Find(TMessage& message) override;
    void SetupWindow() override;
    bool CanClose() override; // asks about unsaved changes

private:
    bool Save();
    void CmSave() { Save(); }
    void CeSave(TCommandEnabler& enabler);

    std::string Path, Name;
    TEdit* Text;
};

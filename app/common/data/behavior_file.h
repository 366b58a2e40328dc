#pragma once
// The file in which a tool keeps its behaviours and its own look and feel. A document holds one beside its record:
//
//     BehaviorFile<tWQMDBEHAVIORS0x01_tag> BehaviorsOnDisk{*this, Behaviors,
//         {defaultQstBehaviors0x01, loadQstBehaviors, saveQstBehaviors, transferQstBehaviors}};

#include "app/common/data/behavior_source.h"
#include "core/util/meeting/open_meeting.h"
#include "info/datafiles/base/file_codes.h"
#include "info/datafiles/settings/look_feel.h"
#include "info/toolfiles/templates/behavior_templates.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/notifications.h"
#include "platform/host/files/files.h"

template <class Record>
class BehaviorFile
{
public:
    using Look = tWMTGLOOKFEEL0x05_tag;
    struct Functions
    {
        void (*Default)(Record&);
        int (*Load)(std::string_view, Record&, Look&);
        int (*Save)(std::string_view, const Record&, const Look&);
        Record& (*Transfer)(Record&, const Record&, eBEHEDITTYPE);
    };

    BehaviorFile(ToolSetDoc& document, Record& values, const Functions& functions)
        : Doc(document), Values(values), Of(functions)
    {
        Of.Default(Values);
    }

    // For the document's VerifyFiles.
    auto Reader() const
    {
        return [load = Of.Load](const std::string& path) {
            Record behaviors;
            Look look;
            return load(path, behaviors, look);
        };
    }

    // A file that is missing or empty is made, with the defaults.
    bool Load(Record& behaviors, Look& look)
    {
        if (!Doc.CheckSetManager())
            return false;
        const std::string path = Doc.GetBehPath();
        if (Of.Load(path, behaviors, look) == filecode::Done)
            return true;
        Of.Default(behaviors);
        look = _MtgLookFeel;
        FileInfo file;
        const FileError found = host::GetFileInfo(path, file);
        if (found == FileError::NotFound || (found == FileError::None && file.Size == 0))
            Of.Save(path, behaviors, look);
        return true;
    }

    bool Save(const Record& behaviors, const Look& look)
    {
        return Doc.CheckSetManager() && Doc.CheckError(Of.Save(Doc.GetBehPath(), behaviors, look), Doc.GetBehPath());
    }
    bool Save() { return Save(Values, Doc.LookFeel); }

    // The document's LoadLAFLocal and SaveLAFLocal.
    bool LoadLocal()
    {
        Doc.ToolSetDoc::LoadLAFLocal();
        Look own;
        if (!Load(Values, own))
            return false;
        MergeLAFLocal(Doc.LookFeel, own);
        return true;
    }
    bool SaveLocal()
    {
        if (!Save())
            return false;
        Doc.NotifyViews(vn::LookFeel);
        return true;
    }

    // Lets a person load both records from a template, or keep them as one: all, or only the part that `kind` names.
    bool TransferTemplate(TWindow* parent, Record& behaviors, Look& look, eBEHEDITTYPE kind)
    {
        tWBEHTEMPLATE_tag request{.OptionLock = kind == eBEHEDITTYPE::All}; // then there is no part to choose
        std::string path;
        if (!Doc.BehTemplate(parent, path, request) || request.Action == tWBEHTEMPLATE_tag::Actions::Managed)
            return false;
        if (request.Option)
            kind = eBEHEDITTYPE::All;

        Record kept;
        Look keptLook;
        const int code = Of.Load(path, kept, keptLook);
        if (request.Action == tWBEHTEMPLATE_tag::Actions::Save) {
            return Doc.CheckError(
                Of.Save(path, Of.Transfer(kept, behaviors, kind), transferMtgBehaviors(keptLook, look, kind)), path);
        }
        if (!Doc.CheckError(code, path))
            return false;
        Of.Transfer(behaviors, kept, kind);
        transferMtgBehaviors(look, keptLook, kind);
        return true;
    }

    // For a behaviour sheet.
    BehaviorSource Source(eBEHEDITTYPE kind)
    {
        return {Doc, std::as_writable_bytes(std::span(&Values, 1)), [this] { return Save(); },
                [this, kind](TWindow& parent, std::span<std::byte> copy, Look& look) {
                    return TransferTemplate(&parent, *reinterpret_cast<Record*>(copy.data()), look, kind);
                }};
    }

private:
    ToolSetDoc& Doc;
    Record& Values;
    Functions Of;
};

#include "app/common/export/document_export.h"

#include "core/app/base_app.h"
#include "info/datafiles/tools/roster.h"
#include "info/workspace/documents/polling_doc.h"

bool ExportDocument(PollingDoc& document, std::string_view name, const tWEXPSETTINGS_tag& settings, uint32_t done,
                    const std::function<bool(TextExport&)>& write)
{
    if (!document.AlignRosterToDataSet())
        return false;
    ParRecordContainer roster;
    document.GetAllParticipants(roster);
    TextExport out(settings, {roster.begin(), roster.end()});
    return RunTextExport(document.GetMeetingPath(), name, out, done, [&] { return write(out); });
}

void WriteGroupsOf(PollingDoc& document, TextExport& out, uint32_t failed)
{
    if (!out.Settings.GroupData && !out.Settings.GroupDefinitions)
        return;
    const DocLoan groups = document.LendAlignedGroup();
    auto* exported = groups.As<ExportedGroups>();
    if (!exported)
        return;
    TextExport sections = out;
    if (exported->WriteGroupSections(sections))
        out.Text = std::move(sections.Text);
    else
        BaseApp->SysWarning(failed);
}

/*
 * Supplies documents and views that stand in for the real tools, so that the workspace can be
 * tested alone. RegisterSampleTools gives the manager a maker of each for every tool; the number
 * handed to the document decides how it behaves, above all whether it reads its own file as a
 * roster. Views note the messages that reach them, and tests read that list.
 */
#include "tests/support/sample_tool.h"

#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "info/workspace/requests.h"

// Claims the steps for itself without asking the base class. The notifications are noted and still
// passed on, so that the usual handling takes place.
bool SampleView::Find(TMessage& message)
{
    using Kind = TMessage::Kind;
    const bool step = (message.What == Kind::Command && (message.Id == cmd::Advance || message.Id == cmd::ShowGraph)) ||
                      (message.What == Kind::Message && message.Id == msg::ActionDone);
    const bool change =
        message.What == Kind::View && (message.Id == vn::LookFeel || message.Id == vn::Variables ||
                                       message.Id == vn::AppActivated || message.Id == vn::KeypadsChanged);
    // A probe gets the same answer but is not noted, or the list would hold messages that were
    // never sent.
    if ((step || change) && !message.Probe)
        Received.push_back(message.Id);
    return step || ztbseview::Find(message);
}

bool SampleDoc::Open(OpenMode mode, std::string_view path)
{
    // The poll starts only after the file has opened, and only in a document that goes on by
    // itself; if it does not start, opening fails.
    return PollingDoc::Open(mode, path) && (!GoesOnByItself() || ActivatePoll(pollrequest::Series));
}

ztbseview* SampleDoc::OpenViewById(uint32_t viewId, int)
{
    return CreateView([&] { return new SampleView(*this, viewId); });
}

int SampleDoc::GetRosterCount()
{
    // A roster counts the participants in its own file, which need not be the active roster.
    return Tool == tool::Roster ? GetRosterSize() : PollingDoc::GetRosterCount();
}

int SampleDoc::GetRosterSize()
{
    return Tool == tool::Roster ? getParUniverse(DocPath()) : PollingDoc::GetRosterSize();
}

bool SampleDoc::AreKeypadsAssigned()
{
    tWPARSET0x02_tag set;
    // Other tools always say yes. A roster that cannot be loaded says no.
    return Tool != tool::Roster || (loadParSet(DocPath(), set) == filecode::Done && !set.Unassigned);
}

// Everybody gives the vote 1, always as run 1, saved as a replacement. The file info is updated
// only when the votes were saved.
bool SampleDoc::Vote(int itemId)
{
    tWQMDDATAFILEHEADER0x01_tag file;
    defaultVoteSet0x01(file, GetRosterSize());
    file.Roster = GetCurParName();
    file.Grouping = GetCurGrpName();
    tWQMDDATARECORDHEADER0x01_tag record;
    defaultRecordHeader0x01(record);
    record.ItemId = int16_t(itemId);
    record.Run = 1;
    const std::vector<int16_t> votes(size_t(GetRosterSize()), 1);
    if (!CheckVotesSaved(saveRsltData(GetDataPath(), file, record, votes, SaveAs::Replacement), GetDataPath()))
        return false;
    SaveFileInfo(itemId);
    return true;
}

void RegisterSampleTools(MtgDocManager& manager)
{
    // Indexed by the tool's number, so the order must follow those numbers. Being static, it can
    // be used in the lambda without a capture.
    static constexpr uint32_t homes[] = {
        0, viewid::Agenda, viewid::Groups, viewid::Questions, viewid::List, viewid::RosterGrid};
    for (int tool = tool::Agenda; tool <= tool::Roster; ++tool) {
        manager.RegisterTool({.Tool = tool,
                              .MakeDocument = [tool](MtgDocManager& owner) { return new SampleDoc(owner, tool); },
                              .MakeView =
                                  [tool](ToolSetDoc& document) {
                                      const bool inEditor = document.SeqInfo.ViewMode == viewmode::Editor;
                                      return new SampleView(document, inEditor ? viewid::TopicEditor : homes[tool]);
                                  }});
        const_cast<TDocTemplate*>(manager.TemplateOf(tool))->Description = _tempFile_names[size_t(tool)];
    }
}

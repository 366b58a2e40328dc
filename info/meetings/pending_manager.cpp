// PENDING(workspace): delete this file once the document manager has its bodies. Until then it lets all else link.
class MtgDocManager;
#include "info/workspace/mtg_doc_manager.h"

[[gnu::weak]] bool MtgDocManager::CloseMeeting()
{
    return false;
}
[[gnu::weak]] bool MtgDocManager::RunNotes(std::string_view, ChildProcess&)
{
    return false;
}
[[gnu::weak]] bool MtgDocManager::PurgeAnonPars(std::string_view)
{
    return false;
}
[[gnu::weak]] bool MtgDocManager::PurgeNamedPars(std::string_view)
{
    return false;
}
[[gnu::weak]] void PurgeBlankLists(std::string_view) {}

asm(".pushsection .data\n.weak _ZTI13MtgDocManager\n_ZTI13MtgDocManager: .quad 0, 0, 0\n.popsection");

#include "app/polling/poll/polled_subsets.h"

#include "core/util/meeting/subsets.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "records/settings.h"

std::vector<uint32_t> PolledSubsets(ToolSetDoc& document)
{
    std::vector<uint32_t> masks;
    const tWSUBSET0x02_tag* all = document.FindSubsets();
    for (int i = 0; all && i < std::min<int>(all->Count, std::size(all->Subsets)); ++i)
        if (const uint32_t mask = getSubsetMask(all->Subsets[i].Number + 1); mask && all->Subsets[i].Active)
            masks.push_back(mask);
    return masks;
}

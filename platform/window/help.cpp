#include "platform/window/help.h"

#include "platform/window/window.h"

void THelpContexts::Add(const TWindow& window, std::span<const THelpContext> rows)
{
    Entries.push_back({&window, rows});
}

void THelpContexts::Remove(const TWindow& window)
{
    std::erase_if(Entries, [&](const Entry& entry) { return entry.Window == &window; });
}

uint32_t THelpContexts::Find(const TWindow* window, uint32_t control, uint32_t menu) const
{
    for (; window; window = window->Parent()) {
        for (const Entry& entry : Entries) {
            if (entry.Window != window)
                continue;
            for (const THelpContext& row : entry.Rows) {
                if ((control && row.Control == control) || (menu && row.Menu == menu))
                    return row.Topic;
            }
        }
    }
    return 0;
}

#pragma once
// Which help topic belongs to which control or command of a window. A class keeps its rows as a plain table that is
// entered while the window exists. The topics' texts lie in a module's folder `help/`; a test finds each that has none.

#include <cstdint>
#include <span>
#include <vector>

class TWindow;

struct THelpContext
{
    uint32_t Topic = 0, Menu = 0, Control = 0;
};

class THelpContexts
{
public:
    void Add(const TWindow& window, std::span<const THelpContext> rows);
    void Remove(const TWindow& window);
    // The topic of a control or command, looked up in the window's rows, then its parents'; 0 none.
    uint32_t Find(const TWindow* window, uint32_t control, uint32_t menu = 0) const;

private:
    struct Entry
    {
        const TWindow* Window;
        std::span<const THelpContext> Rows;
    };
    std::vector<Entry> Entries;
};

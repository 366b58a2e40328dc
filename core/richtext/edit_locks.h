#pragma once
// Which formatting survives when a label is read, and which is written.

// The defaults are those of the place that shows the label. These initial locks serve titles, editors, polling screens
// and ordinary lists.
struct EdtImportLocks
{
    bool Font = false, Size = false, Color = false; // every character takes the default
    bool Style = true;                              // the default style is added to every character's own
    // Characters take the default where they look as the label begins.
    bool FirstFont = true, FirstSize = false, FirstColor = true;
};

// Which defaults their owner calls fixed. They are kept for it; neither drawing nor editing asks them.
struct EdtDefaultLocks
{
    bool Fixed[4] = {};
};

struct LockSet : EdtImportLocks
{
    EdtDefaultLocks Defaults = {};
};

constexpr LockSet stdLockSetEditor()
{
    return {};
}
constexpr LockSet stdLockSetPolling()
{
    return {};
}
constexpr LockSet stdLockSetTitle()
{
    return {{}, {{true, true}}};
}
constexpr LockSet stdLockSetList()
{
    return {{}, {{true}}};
}
// Everything in one font and size, whatever the labels say: uniform lists, samples of polling screens.
constexpr LockSet stdLockSetUniformList()
{
    return {{.Font = true, .Size = true}, stdLockSetList().Defaults};
}
constexpr LockSet stdLockSetForList(bool uniform)
{
    return uniform ? stdLockSetUniformList() : stdLockSetList();
}

struct EdtExportLocks
{
    bool Font = false, Size = false, Style = false, Color = false; // changes within the text are not written
    bool FontAfterPlain = false; // for readers to whom "plain" also means the default font
    bool ColorTable = false;     // the palette is written, too
    bool Black = false;          // one colour, black
};

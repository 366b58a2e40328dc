#pragma once

#include "info/meetings/merge/merging.h"

class CUserManager;

// Asks into which meeting another one shall be merged, and with what; then merges.
class MtgMergeWiz
{
public:
    MtgMergeWiz(TWindow* parent, CUserManager& users, const TreeFolder& source);

    bool Run();

private:
    bool DoMtgMerge(const TreeFolder& target, MergeOptions options);

    TWindow* Parent;
    CUserManager& Users;
    const TreeFolder Source;
};

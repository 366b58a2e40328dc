#include "app/group/data/gdc_def.h"

#include "app/group/data/group_kinds.h"
#include "core/util/files/tool_files.h"

GdcDef::GdcDef(CachedFile index) : QuestionCache(std::move(index), tool::Group) {}

void GdcDef::Mend(tWPICKEMNAME_tag& name) const
{
    if (name.Id != -1)
        name.Kind = CurrentGroupKind(name.Kind);
    if (IsLogicalGroup(name.Kind))
        name.Active = 0;
}

void GdcDef::Mend(tWQUESTION0x01_tag& group) const
{
    if (group.Id != -1)
        group.Kind = group.Choice.Kind = CurrentGroupKind(group.Choice.Kind);
    if (IsLogicalGroup(group.Choice.Kind))
        group.Active = 0;
}

#pragma once
// The questions of a group set. Whatever passes through has today's number of its kind, and a logical group is never
// marked for polling.

#include "app/common/data/question_cache.h"

class GdcDef : public QuestionCache
{
public:
    explicit GdcDef(CachedFile index);

protected:
    void Mend(tWPICKEMNAME_tag& name) const override;
    void Mend(tWQUESTION0x01_tag& group) const override;
};

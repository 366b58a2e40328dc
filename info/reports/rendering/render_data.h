#pragma once
// What builders make and renderers put on pages.

#include <string>
#include <vector>

// Tables, screens or graphs that belong together. Each composite begins on a new page.
template <class PartType>
struct Composite
{
    std::string Title;
    std::string OwnerName; // of a participant's handout
    std::vector<PartType> Parts;
};

struct RenderData
{
    virtual ~RenderData() = default;
};

template <class CompositeType>
struct RenderContainer : RenderData
{
    std::vector<CompositeType> Composites;
};

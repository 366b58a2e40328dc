#pragma once
// Walks the tiers of a report like an odometer, the first one fastest; or in a cascade, one tier after the other.

#include <cstddef>
#include <vector>

struct ElementDesc
{
    int Id = 0, SubGroup = 0, GraphId = 0, Run = 1;
};

class RotationManager
{
public:
    using Tier = std::vector<ElementDesc>;

    // No tier and no order may be empty.
    void AddTier(Tier elements) { Tiers.push_back({{std::move(elements)}}); }
    // A tier with an order of its own for each element of the outer tier `leader`.
    void AddTier(std::vector<Tier> orders, size_t leader) { Tiers.push_back({std::move(orders), leader}); }
    size_t TierCount() const { return Tiers.size(); }

    bool Cascade = false;

    void Start();
    bool IsDone() const { return Done; }
    const ElementDesc& GetCurrent(size_t tier) const { return ElementsOf(tier)[Tiers[tier].Cursor]; }
    size_t LastAdvanced() const { return Moved; } // the outermost tier that the last step moved
    void Advance();

private:
    struct Wheel
    {
        std::vector<Tier> Orders;
        size_t Leader = 0;
        size_t Cursor = 0;
    };
    const Tier& ElementsOf(size_t tier) const;

    std::vector<Wheel> Tiers;
    size_t Moved = 0;
    bool Done = true;
};

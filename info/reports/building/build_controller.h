#pragma once
// Nests the elements of a report in the order of its levels, and feeds a builder with each combination.

#include "info/reports/building/rotation_manager.h"
#include "info/reports/settings/rotation_levels.h"

#include <functional>
#include <map>

class Builder;
class ToolSetDoc;
struct BuildDesc;

class BuildController
{
public:
    explicit BuildController(ToolSetDoc& document) : Document(document) {}

    RotationLevels Levels{}; // the first that is none, or has no elements, ends them
    std::function<void()> AfterEachSegment;

    void SetRotations(RptRotationObj kind, std::vector<RotationDesc> elements);
    int GetRotationCount(RptRotationObj kind) const;
    int64_t Estimate() const; // of the steps

    bool Build(Builder& builder); // false, and the builder is not run, when there is no step

private:
    size_t TierCount() const;
    std::vector<RotationManager::Tier> ItemsByCriteria(std::vector<RotationDesc>& criteria);
    RotationManager InitRotationManager(const Builder& builder);
    BuildDesc CurrentStep(const RotationManager& walk, const Builder& builder) const;

    ToolSetDoc& Document;
    std::map<RptRotationObj, std::vector<RotationDesc>> Elements;
};

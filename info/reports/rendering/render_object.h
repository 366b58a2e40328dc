#pragma once
// Puts one item of a report into the cells of its pages, one cell at a time.

#include "info/pollscreens/screens/decoration.h"
#include "info/reports/rendering/render_data.h"
#include "platform/draw/geometry.h"

#include <array>
#include <map>
#include <memory>

class TDC;

// All that a renderer needs to go on at any page.
struct PositionHint
{
    size_t Composite = 0, Part = 0;
    int Step = 0; // within the part: a table's row, a list's item, the half of a screen

    auto operator<=>(const PositionHint&) const = default;
};

class RenderObject
{
public:
    virtual ~RenderObject() = default;

    virtual void AttachRenderData(std::unique_ptr<RenderData> data) = 0; // of another kind: as good as none
    virtual std::unique_ptr<RenderData> DetachRenderData() = 0;

    // For a renderer that has something to prepare or to clear away.
    virtual void BeginPagination() {}
    virtual void BeginPage() {}
    virtual void EndPage() {}

    // Both go on by one cell, alike, and always by something. False: the page ends with it.
    bool Measure(const TRect& cell) { return !IsDone() && Render(nullptr, cell); }
    bool Draw(TDC& dc, const TRect& cell);
    virtual bool IsDone() const = 0;
    bool IsValid() const { return !IsDone(); }

    PositionHint GetPositionHint() const { return At; }
    void SetPositionHint(const PositionHint& hint) { At = hint; }
    virtual std::string GetTitle() const = 0; // of what comes next
    virtual std::string GetOwnerName() const = 0;
    virtual void SetTitle(std::string_view title) = 0;
    virtual void SetOwnerName(std::string_view name) = 0;
    std::array<std::string, 5> Texts; // free for its user; no page shows them

    // Of the figure that comes next, counted through the report from 1: -1 until the pages are counted, 0 for a table.
    int GetFigNum() const;
    void SetFigNum(int number) { FigureNumbers[At] = number; }

    bool Paired = false; // its cells take turns with those of another item
    ScreenDecoration Decoration;

protected:
    virtual bool Render(TDC* dc, const TRect& cell) { return false; } // without a context it only measures
    virtual bool ShowsFigures() const { return false; }

    PositionHint At;

private:
    std::map<PositionHint, int> FigureNumbers;
};

// The walk through composites and their parts, which all renderers share.
template <class CompositeType>
class CompositeRenderer : public RenderObject
{
public:
    void AttachRenderData(std::unique_ptr<RenderData> data) override
    {
        Data = std::move(data);
        Container = dynamic_cast<RenderContainer<CompositeType>*>(Data.get());
        if (Container)
            std::erase_if(Container->Composites, [](const CompositeType& one) { return one.Parts.empty(); });
        At = {};
    }
    std::unique_ptr<RenderData> DetachRenderData() override
    {
        Container = nullptr;
        return std::move(Data);
    }

    bool IsDone() const override { return !Container || At.Composite >= Container->Composites.size(); }
    std::string GetTitle() const override { return IsDone() ? "" : Current().Title; }
    std::string GetOwnerName() const override { return IsDone() ? "" : Current().OwnerName; }
    void SetTitle(std::string_view title) override
    {
        if (IsValid())
            Container->Composites[At.Composite].Title = title;
    }
    void SetOwnerName(std::string_view name) override
    {
        if (IsValid())
            Container->Composites[At.Composite].OwnerName = name;
    }

protected:
    const CompositeType& Current() const { return Container->Composites[At.Composite]; }
    const auto& CurrentPart() const { return Current().Parts[At.Part]; }

    // To the next part; false when that lies in another composite.
    bool IncrementItem()
    {
        const bool more = At.Part + 1 < Current().Parts.size();
        At = more ? PositionHint{At.Composite, At.Part + 1} : PositionHint{At.Composite + 1};
        return more;
    }

private:
    std::unique_ptr<RenderData> Data;
    RenderContainer<CompositeType>* Container = nullptr;
};

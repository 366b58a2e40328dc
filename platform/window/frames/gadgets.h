#pragma once
// Bars of small things that are no windows: buttons of a tool bar, fields of a status line.

#include "platform/window/window.h"

#include <memory>
#include <string>
#include <vector>

class TGadgetWindow;

class TGadget
{
public:
    enum class Border
    {
        None,
        Plain,
        Raised,
        Recessed
    };

    explicit TGadget(uint32_t id = 0, Border border = Border::None) : Number(id), Edge(border) {}
    virtual ~TGadget() = default;

    uint32_t Id() const { return Number; }
    Border GetBorder() const { return Edge; }
    const TRect& Bounds() const { return Place; }
    TGadgetWindow* Bar() const { return Owner; }
    virtual TSize DesiredSize(const TGadgetWindow& bar) const = 0;
    virtual void Paint(TDC& dc, const TGadgetWindow& bar) const = 0;
    virtual void Placed() {} // its bounds were set anew
    void Invalidate();

private:
    friend class TGadgetWindow;
    uint32_t Number;
    Border Edge;
    TRect Place;
    TGadgetWindow* Owner = nullptr;
};

class TSeparatorGadget : public TGadget
{
public:
    explicit TSeparatorGadget(int size = 6) : Width(size) {}
    TSize DesiredSize(const TGadgetWindow& bar) const override;
    void Paint(TDC& dc, const TGadgetWindow& bar) const override;

private:
    int Width;
};

// A control in a bar, whose child window it is. It keeps the size that it has.
class TControlGadget : public TGadget
{
public:
    explicit TControlGadget(TWindow& control) : TGadget(control.Id()), Control(control) {}
    TSize DesiredSize(const TGadgetWindow& bar) const override;
    void Paint(TDC&, const TGadgetWindow&) const override {}
    void Placed() override;

private:
    TWindow& Control;
};

// A field of text, `chars` average characters wide; 0: as wide as its text, or all that is left in a status line.
class TTextGadget : public TGadget
{
public:
    TTextGadget(uint32_t id, Border border, TextAlign align, int chars, std::string text = {});
    const std::string& Text() const { return Content; }
    void SetText(std::string text);
    TSize DesiredSize(const TGadgetWindow& bar) const override;
    void Paint(TDC& dc, const TGadgetWindow& bar) const override;

private:
    TextAlign Align;
    int Chars;
    std::string Content;
};

// A button with the picture and the command of its number; its enabler says whether it works and is down.
class TButtonGadget : public TGadget
{
public:
    enum class State
    {
        Up,
        Down,
        Mixed
    };
    explicit TButtonGadget(uint32_t picture, uint32_t command = 0);
    bool Enabled = false;
    State Shown = State::Up;
    std::string Text; // beside the picture
    TSize DesiredSize(const TGadgetWindow& bar) const override;
    void Paint(TDC& dc, const TGadgetWindow& bar) const override;

private:
    uint32_t Picture;
};

class TGadgetWindow : public TWindow
{
public:
    enum class Hints
    {
        None,
        Off,
        On
    }; // None: neither tool-tips nor status hints
    explicit TGadgetWindow(TWindow* parent = nullptr);

    TGadget* Insert(std::unique_ptr<TGadget> gadget, const TGadget* after = nullptr); // null: at the end
    template <class T, class... A>
    T* Add(A&&... arguments)
    {
        return static_cast<T*>(Insert(std::make_unique<T>(std::forward<A>(arguments)...)));
    }
    std::unique_ptr<TGadget> Remove(const TGadget* gadget);
    TGadget* First() const;
    TGadget* Next(const TGadget* gadget) const;
    TGadget* WithId(uint32_t id) const;
    size_t Count() const { return Gadgets.size(); }

    void LayoutSession(); // after gadgets came, went or changed their size
    void SetHintMode(Hints mode);
    Hints HintMode() const { return Hint; }
    void SetHintCommand(uint32_t command); // 0: none
    int DesiredHeight() const;
    bool IsPressed(const TGadget* gadget) const { return gadget == Pressed && gadget == Hot; }
    bool IsHot(const TGadget* gadget) const { return gadget == Hot && !Pressed; }

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    bool PreProcessMsg(TMessage& message) override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;
    bool IdleAction(long count) override; // asks the buttons' enablers

protected:
    void EvMouseMove(TMouseEvent& event);
    void EvMouseLeave();
    void EvLButtonDown(TMouseEvent& event);
    void EvLButtonDblClk(TMouseEvent& event);
    void EvLButtonUp(TMouseEvent& event);
    TGadget* At(TPoint at) const;
    void SetHot(TGadget* gadget);
    virtual TGadget* Filling() const { return nullptr; } // takes the width that the others leave

    std::vector<std::unique_ptr<TGadget>> Gadgets;
    TGadget* Pressed = nullptr;
    TGadget* Clicked = nullptr; // the last one, while it is there
    TGadget* Hot = nullptr;
    Hints Hint = Hints::On;
};

class TControlBar : public TGadgetWindow
{
public:
    using TGadgetWindow::TGadgetWindow;
    std::string GetClassName() override { return "TControlBar"; }
};

// The message area, the fields added to it, then the marks of the lock keys and of overtyping.
class TStatusBar : public TGadgetWindow
{
public:
    enum Indicators
    {
        None = 0,
        CapsLock = 1,
        NumLock = 2,
        Overtype = 4
    };
    TStatusBar(TWindow* parent, TGadget::Border border, int indicators);

    void SetText(std::string text); // of the message area
    std::string Text() const;
    void SetHintText(std::string text);                   // covers the whole line while not empty
    void InsertField(std::unique_ptr<TTextGadget> field); // before the marks
    TTextGadget* Field(int index) const;                  // 0 is the message area
    bool IdleAction(long count) override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;

protected:
    TGadget* Filling() const override;

private:
    TTextGadget* Message = nullptr;
    std::string HintText;
    std::vector<std::pair<int, TTextGadget*>> Marks;
};

#pragma once
// A vote screen over the whole screen, without bars and keypads. A key or a click closes it.
//
//     (new ZTSampleWind(document, &item, &choice, &prompt, this))->Create();

#include "platform/window/window.h"
#include "records/choice.h"
#include "records/stem.h"

class PollingDoc;
class VotePainter;

class ZTSampleWind : public TWindow
{
public:
    // Each record may be missing, and has its placeholders filled. The choice's kind decides the form of the screen.
    ZTSampleWind(PollingDoc& document, const tWSTEM0x01_tag* item, const tWCHOICE0x04_tag* choice,
                 const tWPROMPT0x01_tag* prompt, TWindow* parent);
    ~ZTSampleWind() override;

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;

protected:
    virtual bool MayGo() { return true; } // else the key was meant for the screen before

private:
    void Dismiss();

    std::unique_ptr<VotePainter> Painter;
    TWindowHandle FocusBefore = {};
};

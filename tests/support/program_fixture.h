#pragma once

// The whole program, with all its tools; see meeting_fixture.h.

#include "app/polling/tool_view.h"
#include "app/shell/zentara_app.h"
#include "platform/host/clock.h"
#include "tests/support/meeting_fixture.h"

class ProgramFixture : public MeetingFixture
{
protected:
    std::unique_ptr<zt5xbaseApp> MakeApp() override
    {
        auto program = std::make_unique<ZentaraApp>(LoadModules().value());
        program->Start();
        return program;
    }

    static void Press(int key, person::With with = {})
    {
        if (key == key::F5) // looks first at what it is to leave; see IsMeantForLast
            host::Sleep(500);
        person::Key(key, with);
        Settle();
    }

    ZentaraApp& Program() const { return static_cast<ZentaraApp&>(*App); }
};

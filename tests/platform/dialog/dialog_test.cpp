#include "platform/window/dialog.h"

#include "platform/resource/module.h"
#include "platform/testing/person.h"

#include <gtest/gtest.h>

TEST(Dialog, x)
{
    TModule* samples = TModule::Load("samples");
    TDialog dialog(nullptr, 4001, samples);
    person::InNextDialog([](TDialog& open) {
        person::Look(open, "person");
        for (TWindow* c : open.Children()) { TRect b = c->Bounds(); printf("%u '%s' %d,%d %dx%d\n", c->Id(), c->Title().c_str(), b.left, b.top, b.Width(), b.Height()); }
        person::Fill(open, 3001, "Anna");
        EXPECT_EQ(open.GetItemText(3001), "Anna");
        person::Press(open, 1);
    });
    EXPECT_EQ(dialog.Execute(), 1);
}

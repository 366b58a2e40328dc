// What every module must be: free of faults, before anyone meets them on the screen.

#include "platform/draw/dc.h"
#include "platform/resource/contents.h"
#include "platform/testing/looks.h"
#include "platform/testing/modules.h"
#include "platform/window/dialog.h"

#include <gtest/gtest.h>

TEST(Modules, HoldNoFaults)
{
    ASSERT_FALSE(AllModules().empty());
    for (TModule* module : AllModules()) {
        for (const std::string& fault : module->Data().Check())
            ADD_FAILURE() << module->Name() << "/" << fault;
    }
}

TEST(Modules, HaveAnImageForEachPicture)
{
    constexpr uint32_t Unknown = 999'999'999;
    TBitmap standIn = PictureOf(Unknown, 16);
    auto looksTheSame = [&](const TBitmap& picture) {
        for (int y = 0; y < 16; y++) {
            for (int x = 0; x < 16; x++) {
                if (picture.Pixel({x, y}) != standIn.Pixel({x, y}))
                    return false;
            }
        }
        return true;
    };
    for (TModule* module : AllModules()) {
        for (uint32_t id : module->Data().Pictures)
            EXPECT_FALSE(looksTheSame(PictureOf(id, 16))) << module->Name() << " has no image for picture " << id;
    }
}

TEST(Modules, HaveDialogsThatLookRight)
{
    for (int percent : {100, 150}) {
        ForEachDialog(percent, [&](TModule& module, TDialog& dialog) {
            for (const std::string& fault : LookFaults(dialog))
                ADD_FAILURE() << module.Name() << ", dialog " << dialog.TemplateId() << " at " << percent
                              << " percent: " << fault;
        });
    }
}

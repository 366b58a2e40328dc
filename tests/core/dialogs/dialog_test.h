#pragma once
// A program around the dialogs: with the system's modules, and without a main window unless a test opens it.

#include "core/app/base_app.h"
#include "platform/resource/module.h"
#include "platform/testing/person.h"

#include <gtest/gtest.h>

class DialogTest : public testing::Test
{
protected:
    ~DialogTest() override { EXPECT_FALSE(person::IsAnswerLeft()) << "a dialog was expected"; }

    struct Program : zt5xbaseApp
    {
        Program() : zt5xbaseApp("Zentara", nullptr, {TModule::Load("Peltra32")}, {}) {}
        void SetupViewChild(baseMDIChild&, TView&) override {}
    } App;
};

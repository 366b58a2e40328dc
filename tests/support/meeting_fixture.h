#pragma once

// A running program with the meeting C:\ZT5XDATA\ANNA\BUDGET open:
//
//     using Quiz = ProgramFixture; // program_fixture.h: the whole program. MeetingFixture: sample tools
//     TEST_F(Quiz, Opens)
//     {
//         auto* set = Open<QstSetDocument>(MakeSet("QUIZ.WQM"));
//         Command(cmd::Advance);
//     }
//
// A box that opens and for which no answer was prepared is cancelled, and fails the test with its text.

#include "core/app/base_app.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/requests.h"
#include "info/workspace/views/base_view.h"
#include "platform/testing/person.h"
#include "platform/window/dialogs/dialog.h"

#include <gmock/gmock.h>

class MeetingFixture : public testing::Test
{
protected:
    std::string Folder = "C:\\ZT5XDATA\\ANNA\\BUDGET\\"; // set another one in a constructor
    std::unique_ptr<zt5xbaseApp> App;

    void SetUp() override { Start(); }
    void TearDown() override { Stop(); }
    void Start(); // makes the folder, and names it as a command line would
    void StartWith(const StartOptions& options);
    void Stop(); // without a question
    // With its main window, before any message is served. Here: one with a sample tool of each kind.
    virtual std::unique_ptr<zt5xbaseApp> MakeApp();

    MtgDocManager& Manager() const { return *MtgDocManager::Current(); }
    std::string MakeSet(std::string_view file) const;                      // an empty one; answers its path
    std::string MakeRoster(std::string_view name, int participants) const; // nameless ones; active and current

    template <class Document = ToolSetDoc>
    Document* Open(const std::string& path, int mode = runmode::Person)
    {
        ToolSetDoc* document = Manager().OpenToolDocument(mode, path);
        Settle();
        return dynamic_cast<Document*>(document);
    }
    template <class View = ztbseview>
    View* ActiveView() const
    {
        return dynamic_cast<View*>(Manager().GetActiveView());
    }
    bool Command(uint32_t command); // as from the menu; false when it is greyed
    static void Settle();           // serves what has been posted, and what that posts

    // Presses the button in the next box, which must hold these words.
    static void ExpectBox(std::string words, uint32_t button = control::Ok);
    static std::string TextsOf(TWindow& window); // all that it shows, a line for each control
};

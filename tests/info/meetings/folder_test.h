#pragma once
// Folders on the test's drive, and a person who answers what is asked about them.

#include "info/meetings/folders/tree_folder.h"
#include "platform/host/files/files.h"
#include "platform/testing/person.h"
#include "tests/support/answers.h"
#include "tests/support/contents.h"

#include <gmock/gmock.h>
#include <map>

using Tree = std::map<std::string, std::string>; // files by their path below a folder

inline const std::string Root = "C:\\ZT5XDATA\\";
inline const std::string AnIni = "[Variables]\r\nFileLock=0\r\n";

inline TreeFolder At(std::string_view path)
{
    const size_t last = path.rfind('\\');
    return last == path.npos ? TreeFolder("C").Child(path) : At(path.substr(0, last)).Child(path.substr(last + 1));
}

inline void Put(const std::string& folder, const Tree& files)
{
    for (const auto& [name, content] : files) {
        const std::string path = host::JoinPath(Root + folder, name);
        host::CreateFolder(path.substr(0, path.rfind('\\')));
        ASSERT_EQ(host::ReplaceFile(path, content), FileError::None) << path;
    }
}

inline Tree TreeOf(const std::string& folder)
{
    Tree files;
    for (const FileInfo& info : host::ListFolder(Root + folder)) {
        const std::string path = host::JoinPath(folder, info.Name);
        if (!info.Folder)
            host::ReadWholeFile(Root + path, files[info.Name]);
        for (const auto& [name, content] : info.Folder ? TreeOf(path) : Tree())
            files[info.Name + '\\' + name] = content;
    }
    return files;
}

inline std::vector<std::string> NamesIn(const std::string& folder)
{
    std::vector<std::string> names;
    for (const auto& [name, content] : TreeOf(folder))
        names.push_back(name);
    return names;
}

// Of the program's message box, or of one that shows a path or a list of them.
inline std::string TextOfMessage(const TDialog& box)
{
    std::string text = box.GetItemText(3590) + box.GetItemText(6596);
    if (const auto* list = dynamic_cast<TListBox*>(box.Item(4100)))
        for (int i = 0; i < list->GetCount(); ++i)
            text += list->GetString(i) + '\n';
    return text;
}

// The next message must say this.
inline void ExpectMessage(const std::string& words, uint32_t button = control::Ok)
{
    person::InNextDialog([=](TDialog& box) {
        EXPECT_THAT(TextOfMessage(box), testing::HasSubstr(words));
        person::Press(box, button);
    });
}

// While one lives, each box that opens is closed with OK, and counted.
struct MessagesDismissed
{
    MessagesDismissed() { AwaitNext(); }
    ~MessagesDismissed() { person::IsAnswerLeft(); }
    void AwaitNext()
    {
        person::InNextDialog([this](TDialog& box) {
            ++Count;
            AwaitNext();
            box.Destroy(control::Ok);
        });
    }
    int Count = 0;
};

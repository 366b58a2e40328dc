// Numbers of resources that the code uses have their names in the namespaces `text`, `dialog`, `menu`, `picture` and
// `topic`; help topics also stand in tables. Here each is looked for in the modules, and a lookup by a bare number is
// found.

#include "platform/draw/dc.h"
#include "platform/testing/modules.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>
#include <regex>
#include <set>

namespace {

namespace fs = std::filesystem;

// Sources outside these folders are not searched, so a new folder with code must be added here.
constexpr const char* Folders[] = {"core", "info", "app", "convert4", "upconvert", "notes", "basestation"};

// A file that cannot be opened gives an empty string, and so counts as one without names.
std::string ReadFile(const fs::path& path)
{
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
}

template <class Visitor>
void ForEachSource(const Visitor& visitor)
{
    for (const char* folder : Folders) {
        fs::path root = fs::path(ZT_SOURCE_DIR) / folder;
        // The directory iterator would throw on a folder that does not exist.
        if (!fs::exists(root))
            continue;
        for (auto& entry : fs::recursive_directory_iterator(root)) {
            if (entry.path().extension() == ".h" || entry.path().extension() == ".cpp")
                visitor(fs::relative(entry.path(), ZT_SOURCE_DIR).string(), ReadFile(entry.path()));
        }
    }
}

// True for a file with a folder named help somewhere above it, below the first level of the source
// tree. Directories are left out, since the callers read what passes.
bool IsHelp(const fs::directory_entry& entry)
{
    return entry.is_regular_file() &&
           fs::relative(entry.path(), ZT_SOURCE_DIR).string().find("/help/") != std::string::npos;
}

// The topics that the help files of the modules tell about.
const std::multiset<uint32_t>& HelpTopics()
{
    // Read from disk at the first call and kept for the later ones. A multiset, so that a topic
    // written twice can still be counted.
    static const std::multiset<uint32_t> topics = [] {
        // A head opens a line and has a quotation mark after its number, as in: page 4100000
        // "Title". The third group is the number.
        static const std::regex head(R"((^|\n)(page|item) (\d+) ")");
        std::multiset<uint32_t> found;
        for (auto& entry : fs::recursive_directory_iterator(fs::path(ZT_SOURCE_DIR) / "resources")) {
            // Needs a variable of its own: the regex iterators point into the string and would
            // dangle with a temporary.
            std::string text = IsHelp(entry) ? ReadFile(entry.path()) : "";
            for (std::sregex_iterator one(text.begin(), text.end(), head), end; one != end; ++one)
                found.insert(uint32_t(std::stoul((*one)[3])));
        }
        return found;
    }();
    return topics;
}

bool IsHeld(const std::string& kind, uint32_t id)
{
    // Topics are no kind of resource that a module could be asked for; they are looked up in the
    // help files.
    if (kind == "topic")
        return HelpTopics().contains(id);
    static const std::map<std::string, ResourceKind> kinds = {{"text", ResourceKind::Text},
                                                              {"dialog", ResourceKind::Dialog},
                                                              {"menu", ResourceKind::Menu},
                                                              {"picture", ResourceKind::Picture}};
    for (TModule* module : AllModules()) {
        // What only the samples hold counts as missing. `at` throws for an unknown kind, but the
        // pattern in NamesIn lets through just the four in the map and `topic`.
        if (module->Name() != "samples" && module->Has(kinds.at(kind), id))
            return true;
    }
    return false;
}

// "namespace text { inline constexpr uint32_t Hello = 17, Bye = 18; }" gives text, Hello, 17 and text, Bye, 18.
struct Name
{
    std::string Kind, Called;
    uint32_t Number;
};
std::vector<Name> NamesIn(const std::string& source)
{
    // The body of a namespace ends at the first closing brace, so the names must stand in it
    // without inner braces.
    static const std::regex block(R"(namespace (text|dialog|menu|picture|topic)\s*\{([^}]*)\})"),
        entry(R"((\w+)\s*=\s*(\d+))");
    std::vector<Name> names;
    for (std::sregex_iterator found(source.begin(), source.end(), block), end; found != end; ++found) {
        std::string body = (*found)[2];
        for (std::sregex_iterator one(body.begin(), body.end(), entry); one != end; ++one)
            names.push_back({(*found)[1], (*one)[1], uint32_t(std::stoul((*one)[2]))});
    }
    // A number of seven digits is a help topic; other numbers of that size have marks between their thousands.
    static const std::regex topic(R"(\b[1-8]\d{6}\b)");
    // A seven-digit topic that has a name in a `topic` block is listed twice, by that name and as
    // "help". Both entries lead to the same lookup.
    for (std::sregex_iterator one(source.begin(), source.end(), topic), end; one != end; ++one)
        names.push_back({"topic", "help", uint32_t(std::stoul(one->str()))});
    return names;
}

std::vector<std::string> BareLookupsIn(const std::string& source)
{
    // A digit straight after the parenthesis makes a lookup bare, so GetString(text::Hello)
    // passes. Text, Menu and Accelerators count only as calls on an object, since the words alone
    // are too common.
    static const std::regex lookup(
        R"(\b(GetString|GetMenu|GetDialogModule|PictureOf|SetPicture|SetIcon|(->|\.)(Text|Menu|Accelerators))\(\d+)");
    std::vector<std::string> found;
    for (std::sregex_iterator one(source.begin(), source.end(), lookup), end; one != end; ++one)
        found.push_back(one->str());
    return found;
}

} // namespace

TEST(Numbers, StandInAModule)
{
    ForEachSource([](const std::string& file, const std::string& source) {
        for (const Name& name : NamesIn(source))
            EXPECT_TRUE(IsHeld(name.Kind, name.Number))
                << file << ": no module holds " << name.Kind << " " << name.Number << " (" << name.Called << ")";
        // Reported even when a module holds the number: here the missing name is the fault.
        for (const std::string& lookup : BareLookupsIn(source))
            ADD_FAILURE() << file << ": " << lookup << " needs a name for its number";
    });
}

TEST(Help, TellsOfEachTopicOnceInItsOwnBookAndLeadsOnlyToPagesThatExist)
{
    static const std::regex link(R"(\]\((\d+)\))"), head(R"((^|\n)(page|item) (\d+) ")");
    // The place in this list is the millions digit of a topic: 4100000 gives 4, so it belongs in
    // "agenda". All ten digits need an entry, because the digit is used as the index without a
    // check.
    constexpr std::string_view books[] = {"zentara", "list",    "question", "group",  "agenda",
                                          "roster",  "meeting", "zentara",  "common", "zentara"};
    for (auto& entry : fs::recursive_directory_iterator(fs::path(ZT_SOURCE_DIR) / "resources")) {
        const std::string name = fs::relative(entry.path(), ZT_SOURCE_DIR).string();
        const std::string text = IsHelp(entry) ? ReadFile(entry.path()) : "";
        for (std::sregex_iterator one(text.begin(), text.end(), head), end; one != end; ++one) {
            const auto topic = uint32_t(std::stoul((*one)[3]));
            // Counted over all help files, so a topic repeated in another book is caught too, and
            // is reported at both places.
            EXPECT_EQ(HelpTopics().count(topic), 1u) << name << ": topic " << topic << " stands twice";
            const std::string book = "/help/" + std::string(books[topic / 1'000'000 % 10]);
            EXPECT_NE(name.find(book), std::string::npos) << name << ": topic " << topic << " belongs in " << book;
        }
        for (std::sregex_iterator one(text.begin(), text.end(), link), end; one != end; ++one)
            EXPECT_TRUE(HelpTopics().contains(uint32_t(std::stoul((*one)[1])))) << name << ": no topic " << (*one)[1];
    }
}

TEST(Numbers, AreFoundInCode)
{
    // Five names are expected: 17, 18 and 19 from the known namespaces, then 8910000 and 2992000
    // as topics, which add up to 11902000. The namespace `other`, the five-digit 24330 and the
    // number with marks must not be found.
    std::vector<Name> names = NamesIn("namespace text {\ninline constexpr uint32_t Hello = 17,\n    Bye = 18;\n}\n"
                                      "namespace other { constexpr int x = 3; }\nnamespace dialog { const X Y = 19; }"
                                      "{.Topic = 8910000, .Menu = 24330}, SetHelpContext(2992000); 1'000'000");
    // Stops the test here, since the lines below index into the list.
    ASSERT_EQ(names.size(), 5u);
    EXPECT_EQ(names[1].Called + std::to_string(names[1].Number), "Bye18");
    EXPECT_EQ(names[2].Kind, "dialog");
    EXPECT_EQ(names[3].Number + names[4].Number, 11902000u);
    EXPECT_EQ(BareLookupsIn("module->Text(17); GetString(text::Hello); PictureOf(4535)").size(), 2u);
}

/*
 * Runs a piece of work many times while chosen disk calls fail, and checks what is left in the
 * home folder. BreakDiskAtEachCall takes a Snapshot before and after one good run, then restores
 * the first before each Round. A Round listens through host::disk::Watch, counts the calls and
 * answers which of them fail, while Unflushed notes what a power cut would take away. Judge then
 * compares the files with both snapshots or calls the trial's own checks. The watcher finds its
 * Round through one static pointer, so rounds must not overlap.
 */
#include "platform/testing/broken_disk.h"

#include "platform/host/files/disk.h"

#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <mutex>
#include <optional>
#include <set>
#include <sstream>
#include <sys/stat.h>
#include <unistd.h>

namespace {

namespace fs = std::filesystem;
using host::disk::Call;

// The two power cuts must stay last, since Run compares with >=. FaultNames follows the same
// order.
enum class Fault
{
    Once,
    ForGood,
    PowerCut,
    PowerCutKeepingLastWrite
};
constexpr const char* FaultNames[] = {"once", "for good", "power cut", "power cut that keeps the last write"};
// Indexed by Call::What, so it must keep that enum's order.
constexpr const char* CallNames[] = {"open",  "ask",    "read",   "close",       "write", "set length",
                                     "flush", "rename", "delete", "make folder", "link"};

bool IsTemporary(const fs::path& path)
{
    return path.native().find("/ZT5XTEMP") != std::string::npos || path.native().find("/Trash/") != std::string::npos;
}

std::string ContentOf(const fs::path& file)
{
    std::ostringstream content;
    content << std::ifstream(file, std::ios::binary).rdbuf();
    return content.str();
}

// Files and folders, to put them back later.
class Snapshot
{
public:
    Snapshot()
    {
        for (const auto& entry : fs::recursive_directory_iterator(host::HomeFolder()))
            if (!IsTemporary(entry) && !entry.is_symlink())
                Entries[entry] = {entry.is_directory() ? std::nullopt : std::optional(ContentOf(entry)),
                                  entry.status().permissions()};
    }

    void Restore() const
    {
        // What is new or differs in content, kind or rights is removed first, a folder with all
        // that it holds; the second loop makes again what is missing. The map sorts a folder
        // before its contents, so it exists when its files are written.
        const Snapshot now;
        for (const auto& [path, entry] : now.Entries)
            if (const auto old = Entries.find(path); old == Entries.end() || old->second != entry)
                fs::remove_all(path);
        for (const auto& [path, entry] : Entries) {
            if (fs::exists(path))
                continue;
            if (entry.Content)
                std::ofstream(path, std::ios::binary) << *entry.Content;
            else
                fs::create_directory(path);
            fs::permissions(path, entry.Rights);
        }
    }

    DiskContent Files() const
    {
        DiskContent files;
        for (const auto& [path, entry] : Entries)
            if (entry.Content && !entry.Content->empty() && !path.filename().native().starts_with('.'))
                files[path.lexically_relative(host::HomeFolder())] = *entry.Content;
        return files;
    }

private:
    struct Entry
    {
        std::optional<std::string> Content; // none: a folder
        fs::perms Rights;
        bool operator==(const Entry&) const = default;
    };
    std::map<fs::path, Entry> Entries;
};

// What the machine has taken and a power cut would lose.
class Unflushed
{
public:
    Unflushed() = default;
    Unflushed(const Unflushed&) = delete;
    ~Unflushed()
    {
        for (const auto& [number, file] : Files)
            close(file.Handle);
    }

    // Heard before the call is carried out, since the answer decides whether it fails. So Written
    // still sees the old content and the place where the write will begin.
    void Hear(const Call& call)
    {
        struct stat status = {};
        if (call.File >= 0)
            fstat(call.File, &status);
        if (call.What == Call::Write || call.What == Call::SetLength)
            Written(call, status.st_ino);
        else if (call.What == Call::Flush)
            Flushed(call.File, status.st_ino);
        else if (call.What >= Call::Rename)
            for (const fs::path path : {call.Path, call.Target})
                if (!path.empty() && !path.filename().native().starts_with('.'))
                    Folders.insert(fs::weakly_canonical(path.parent_path()));
    }

    std::vector<std::string> Names() const
    {
        std::vector<std::string> names;
        for (const auto& [number, file] : Files)
            names.push_back(fs::read_symlink(PathOf(file.Handle)));
        names.insert(names.end(), Folders.begin(), Folders.end());
        // The link of a deleted file reads as its path with " (deleted)" added, so the test for
        // existence drops it.
        std::erase_if(names, [](const fs::path& name) {
            const bool inStagedFolder = name.native().find(".new/") != std::string::npos;
            return !fs::exists(name) || IsTemporary(name) || inStagedFolder ||
                   name.filename().native().starts_with('.');
        });
        return names;
    }

    // Puts back file contents, through the handles, so that a file renamed since is found too.
    // Folder entries stay as they are.
    void Lose(bool keepLastWrite) const
    {
        for (const auto& [number, file] : Files) {
            const std::string now = ContentOf(PathOf(file.Handle));
            std::string left = file.OnDisk;
            // Say 6 bytes are on disk, then come a write of 2 at 6 and a last one of 4 at 8. The
            // text grows from 6 to 12, bytes 6 and 7 are zero, and the last 4 are put in. A last
            // write past the end that never arrived is passed over.
            if (keepLastWrite && file.LastAt < now.size()) {
                const std::string last = now.substr(file.LastAt, file.LastSize);
                left.resize(std::max(left.size(), file.LastAt + last.size()));
                left.replace(file.LastAt, last.size(), last);
            }
            std::ofstream(PathOf(file.Handle), std::ios::binary) << left;
        }
    }

private:
    struct File
    {
        int Handle; // of our own, which follows the file through a rename and holds no lock
        std::string OnDisk;
        size_t LastAt = 0, LastSize = 0;
    };

    static std::string PathOf(int handle) { return "/proc/self/fd/" + std::to_string(handle); }

    void Written(const Call& call, ino_t number)
    {
        // Only the first write since a flush saves the content; later ones just move LastAt and
        // LastSize.
        if (!Files.contains(number))
            Files[number] = {open(PathOf(call.File).c_str(), O_RDONLY | O_CLOEXEC), ContentOf(PathOf(call.File))};
        Files[number].LastAt = static_cast<size_t>(lseek(call.File, 0, SEEK_CUR));
        Files[number].LastSize = call.What == Call::Write ? call.Size : 0;
    }

    void Flushed(int handle, ino_t number)
    {
        Folders.erase(fs::read_symlink(PathOf(handle)));
        if (const auto file = Files.extract(number))
            close(file.mapped().Handle);
    }

    // By inode number, which a rename leaves as it is; the open handle keeps the number from being
    // used again after a delete.
    std::map<ino_t, File> Files;
    // Folders whose entries changed since their last flush, as canonical paths, to match what the
    // links in /proc/self/fd give.
    std::set<fs::path> Folders;
};

// One run of the work, in which the call of this number fails (0: none).
class Round
{
public:
    Round(int failing, Fault fault) : Failing(failing), How(fault) {}

    bool Run(const std::function<bool()>& work)
    {
        Current = this;
        host::disk::Watch([](const Call& call) { return Current->Hear(call); });
        const bool done = work();
        // Taken off before anything is checked, so that the checks run on a sound disk.
        host::disk::Watch(nullptr);
        // Work may get over a failed call and still answer done, but then nothing may be left
        // unflushed.
        if (done)
            EXPECT_EQ(Pending.Names(), std::vector<std::string>()) << "done, but not flushed: " << Story();
        else if (How >= Fault::PowerCut)
            Pending.Lose(How == Fault::PowerCutKeepingLastWrite);
        return done;
    }

    bool HasBroken() const { return Calls >= Failing; }
    bool HasSomethingToLose() const { return !Pending.Names().empty(); }
    std::string Story() const
    {
        return "call " + std::to_string(Failing) + " (" + Broken + "), " + FaultNames[static_cast<int>(How)];
    }

private:
    FileError Hear(const Call& call)
    {
        const std::lock_guard guard(Lock);
        if (++Calls == Failing)
            Broken = std::string(CallNames[call.What]) + ' ' + std::string(call.Path);
        // With Failing at 3, Once fails call 3 alone, and the other kinds fail 3, 4 and those
        // after.
        const bool fails = Failing != 0 && (How == Fault::Once ? Calls == Failing : Calls >= Failing);
        if (!fails || call.What == Call::Write) // a write that fails may arrive in part
            Pending.Hear(call);
        return fails ? FileError::Failed : FileError::None;
    }

    static inline Round* Current = nullptr;
    const int Failing;
    const Fault How;
    std::mutex Lock;
    int Calls = 0;
    std::string Broken;
    Unflushed Pending;
};

void ExpectEachFileAsIn(const DiskContent& one, const DiskContent& other)
{
    DiskContent now = ReadDisk();
    // Names that are gone now come in with empty content, so a lost file is judged too. Each file
    // is judged alone: one may be old and another new.
    for (const DiskContent* known : {&one, &other})
        for (const auto& [name, content] : *known)
            now.try_emplace(name);
    for (const auto& [name, content] : now) {
        const auto isAsIn = [&](const DiskContent& known) {
            return known.contains(name) ? known.at(name) == content : content.empty();
        };
        EXPECT_TRUE(isAsIn(one) || isAsIn(other))
            << name << " is not what it should be; " << content.size() << " bytes";
    }
}

void Judge(const DiskTrial& trial, bool done, const DiskContent& before, const DiskContent& after)
{
    if (const auto& look = done ? trial.AfterSuccess : trial.AfterFailure)
        look();
    else
        ExpectEachFileAsIn(done ? after : before, after);
}

} // namespace

DiskContent ReadDisk()
{
    return Snapshot().Files();
}

void BreakDiskAtEachCall(const DiskTrial& trial)
{
    const Snapshot start;
    // No call fails in this round, but it still checks that the work flushed its changes, and it
    // makes the state that end records.
    ASSERT_TRUE(Round(0, Fault::Once).Run(trial.Work)) << "the work fails on a sound disk";
    const Snapshot end;
    const DiskContent before = start.Files(), after = end.Files();
    bool more = true;
    for (int call = 1; more && !testing::Test::HasFailure(); call += trial.Stride) {
        for (const Fault fault : {Fault::Once, Fault::ForGood, Fault::PowerCut, Fault::PowerCutKeepingLastWrite}) {
            start.Restore();
            Round round(call, fault);
            const bool done = round.Run(trial.Work);
            SCOPED_TRACE(round.Story() + (done ? ": done" : ": failed"));
            // False when the work ends before it reaches this call. With 5 calls and a stride of
            // 1, the rounds for call 6 break nothing and the loop ends.
            more = round.HasBroken();
            const bool mayLose = round.HasSomethingToLose();
            Judge(trial, done, before, after);
            if (fault == Fault::ForGood && !mayLose) // then a power cut shows nothing new
                break;
        }
    }
    end.Restore();
}

/*
 * Builds old files in memory and writes them to the disk of the tests. A Bytes is one record full
 * of zeros, in which chained calls set single values at fixed offsets; FileOf puts the check text
 * before such records. OldMeeting gathers the results under their file names, and PutFiles writes
 * such a map to a folder. The offsets are the point of it all: the tests compare the loaded values
 * with what was set here.
 */
#pragma once
// Files of earlier releases, byte by byte: nothing here knows the converter's own records.

#include "platform/host/files/files.h"
#include "tests/support/contents.h"

#include <cstring>
#include <map>
#include <string>

class Bytes
{
public:
    // The version is a word at offset 0, written even when it is 0, so a record needs at least two
    // bytes.
    explicit Bytes(size_t size, int version = 0) : All(size, '\0') { Word(0, version); }

    Bytes& Word(size_t at, int value) { return Put(at, static_cast<int16_t>(value)); }
    Bytes& Text(size_t at, std::string_view text)
    {
        text.copy(&All.at(at), text.size());
        return *this;
    }
    template <typename Value>
    Bytes& Put(size_t at, Value value)
    {
        return Text(at, {reinterpret_cast<const char*>(&value), sizeof value});
    }
    // Implicit, so that records can stand in the list for FileOf or be added with +=. The + of
    // strings is a template that takes no conversions, hence the std::string(...) around some
    // records below.
    operator std::string() const { return All; }

private:
    std::string All;
};

inline std::string FileOf(std::string check, std::initializer_list<std::string> records)
{
    // Padded to 24 characters and closed by a zero, so the first record begins at byte 25 in every
    // file.
    check.resize(24, ' ');
    check += '\0';
    for (const std::string& record : records)
        check += record;
    return check;
}

// Counts down 77 seconds; colour 3 is 9, and font 1 is bold in 40 points.
inline Bytes OldLook(int version)
{
    // The fonts begin at 112 or 128 and font 0 takes 64 bytes, which puts font 1 at 176 or 192.
    const size_t font = (version <= 2 ? 112 : 128) + 64;
    return Bytes(version <= 2 ? 2032 : 2688, version)
        .Word(9, 77)
        .Put<char>(14, 99)
        .Put<char>(32 + 3, 9)
        .Word(font + 60, 1)
        .Word(font + 62, 40);
}

inline std::string OldBehaviorFile(const char* check, Bytes behaviors, int look, size_t lookAt = 11264)
{
    std::string content = FileOf(check, {behaviors});
    // Fills up with zeros to where the look begins, counted from the start of the file. The record
    // must end before that: the longest, 8724 bytes, ends at 8749.
    content.resize(lookAt);
    return content + std::string(OldLook(look));
}

// "Agreement": five keys, a correct answer, a first colour band up to 25.
inline Bytes OldChoice(int version, int id)
{
    // From version 2 on, all fields behind the word at 32 lie two bytes further: the 5 at 38 goes
    // to 40.
    const size_t moved = version == 1 ? 0 : 2;
    Bytes choice(1440 + moved, version);
    choice.Word(2, id)
        .Text(4, "Agreement")
        .Word(30, 1)
        .Word(32, id)
        .Word(38 + moved, 5)
        .Word(46 + moved, 5)
        .Word(64 + moved, 6);
    return choice.Put<int32_t>(70 + moved, 4)
        .Put<int32_t>(136 + moved, 25)
        .Text(160 + moved, "Yes")
        .Text(1184 + moved, "Y");
}

inline std::string OldChoiceFile(int version, int count)
{
    const size_t moved = version == 1 ? 0 : 2;
    std::string content = FileOf("5.00-CHOICES", {Bytes(33 + moved, version == 1 ? 1 : 2)
                                                      .Word(2, version)
                                                      .Text(4 + moved, "Set")
                                                      .Word(29 + moved, count)
                                                      .Word(31 + moved, 2 * count)});
    // The ids are 2, 4 and so on, so an id differs from the place of its choice. A prompt of 260
    // bytes follows each choice.
    for (int i = 1; i <= count; ++i)
        content += std::string(OldChoice(version, 2 * i)) + std::string(Bytes(260, 1).Text(4, "Press a key"));
    return content;
}

inline std::string OldRosterFile(int count)
{
    std::string content =
        FileOf("5.00-PARTICIPANT", {Bytes(93, 1).Word(2, 1).Word(4, 1).Word(6, count).Word(8, count)});
    for (int i = 0; i < count; ++i)
        content += Bytes(40, 1).Word(2, i).Text(4, "Anna").Word(30, 1).Word(32, i + 1).Word(34, 1).Word(36, 1);
    return content;
}

// Eight clusters with the members 100 to 118 each.
inline std::string OldClusterFile(int version)
{
    std::string content = FileOf("5.00-CLUSTER", {Bytes(29, version).Text(2, "Mine").Put<char>(28, 8)});
    for (int cluster = 0; cluster < 8; ++cluster) {
        // A cluster has no version: its name starts at 0 and overwrites that word. The 19 is the
        // number of member bytes that follow.
        content += Bytes(27).Text(0, "Cluster").Put<char>(26, 19);
        for (char member = 100; member < 119; ++member)
            content += member;
    }
    return content;
}

// Every kind in every version, by name.
inline std::map<std::string, std::string> OldMeeting()
{
    std::map<std::string, std::string> files;
    for (int look = 1; look <= 4; ++look) {
        const std::string name = "V" + std::to_string(look);
        // The number in a file name is the version of its look. The records have their own: group
        // is at 2 from V2 on, list only in V4.
        const Bytes group = look == 1 ? Bytes(6094, 1).Text(4430, "Title") : Bytes(7118, 2).Text(5454, "Title");
        const Bytes list = look <= 3 ? Bytes(8584, 1).Put<int32_t>(1514, 25).Text(1802, "Title")
                                     : Bytes(8586, 2).Put(1516, 25.0f).Text(1804, "Title");
        files[name + ".WAB"] = OldBehaviorFile("5.00-AGNBEH", Bytes(1848, 1).Text(568, "Title"), look, 10240);
        files[name + ".WQB"] = OldBehaviorFile("5.00-QUESTSTYLE", Bytes(8724, 1).Text(1678, "Title"), look);
        files[name + ".WGB"] = OldBehaviorFile("5.00-GRPBEH", group, look);
        files[name + ".WLB"] = OldBehaviorFile("5.00-LISTSTYLE", list, look);
        files[name + ".WPB"] = OldBehaviorFile("5.00-PARTICIPANT", Bytes(428, 1).Word(320, 55), look);
        files[name + ".WMB"] = FileOf("5.00-MTGSTYLE", {OldLook(look)});
        if (look <= 3)
            files[name + ".WQC"] = OldChoiceFile(look, 2);
    }
    files["V1.WPM"] = OldRosterFile(3);
    files["V1.WLT"] = FileOf("5.00-SUBSET", {Bytes(486, 1).Word(4, 2).Word(36, 1).Text(40, "Second")});
    files["DSPLABEL.DEF"] = FileOf("5.00-DSPLABEL", {Bytes(3586, 1).Text(2, "Mean"), Bytes(7171, 1)});
    files["CRVCOLOR.DEF"] = OldClusterFile(1);
    files["CRVFONT.DEF"] = OldClusterFile(1);
    files["TEMPLATE.CHT"] = FileOf("5.00-CHTEMPLATE", {Bytes(6, 1).Word(2, 1), Bytes(1330, 1).Text(50, "Why?"),
                                                       OldChoice(3, -1), Bytes(264).Word(260, 1)});
    return files;
}

inline void PutFiles(const std::string& folder, const std::map<std::string, std::string>& files)
{
    host::CreateFolder(folder);
    for (const auto& [name, content] : files) {
        TFile file;
        file.Open(host::JoinPath(folder, name), TFile::Access::ReadWrite, TFile::Create::Always);
        file.Write(content.data(), content.size());
    }
}

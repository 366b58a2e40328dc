/*
 * Builds the files of a small meeting in memory, as a map from file name to content. The lower
 * functions each lay out one record by fixed byte offsets; DosFile puts the kind and a header in
 * front of them, and DosMeeting combines the results. The records refer to each other by id and by
 * file name, and the counts in the headers must match the records that follow. A change to an id,
 * a vote or a label therefore has to be made wherever it is repeated.
 */
#pragma once
// A meeting of version 4, byte by byte: nothing here knows the converter's own records.

#include "tests/upconvert/old_files.h"

#include <vector>

inline std::string Padded(std::string text, size_t width)
{
    // Text longer than the width is cut, so a field cannot run into the next one.
    text.resize(width, ' ');
    return text;
}

inline std::string DosFile(const std::string& kind, const std::string& header,
                           const std::vector<std::string>& records = {})
{
    // The kind and its version take 25 bytes in every file; header and records follow without any
    // gap.
    std::string content = Padded("4.00-" + kind, 25) + header;
    for (const std::string& record : records)
        content += record;
    return content;
}

inline std::string DosStem(int id, int place, const std::string& text)
{
    // The text starts at 37 and is 256 long, which fills the record exactly to its 293 bytes.
    return Bytes(293, id).Text(2, Padded("Item", 25)).Word(29, 1).Word(31, place).Text(37, Padded(text, 256));
}

inline std::string DosChoice(int id, int kind, int keys, const std::string& labels, int correct = -1)
{
    // The labels, separated by backslashes, run from 43 to 555, and the prompt ends with the
    // record: 621 + 64 = 685.
    return Bytes(685, id)
        .Text(2, Padded("Scale", 25))
        .Word(27, 1)
        .Word(29, id)
        .Word(33, keys)
        .Word(35, keys)
        .Word(39, correct)
        .Word(41, kind)
        .Text(43, Padded(labels, 512))
        .Text(555, Padded("A\\B\\C", 64))
        .Text(621, Padded("Press a key", 64));
}

inline std::string DosSet(const std::string& kind, const std::vector<std::string>& records)
{
    // The header carries the number of records, taken from the list so that the two cannot
    // disagree.
    return DosFile(kind, Bytes(16).Word(12, int(records.size())).Word(14, 9), records);
}

inline std::string DosQuestion(int id, int place, int choice)
{
    // The id is written twice: as the question's own and, at 27, as that of its stem. The question
    // therefore needs a stem with the same number.
    return Bytes(47, id)
        .Text(2, Padded("Question " + std::to_string(id), 25))
        .Word(27, id)
        .Word(29, choice)
        .Word(33, 1)
        .Word(35, place);
}

inline std::string DosIndex(const std::vector<std::string>& questions)
{
    return DosFile("METHODS", Bytes(364).Word(260, 9).Word(262, int(questions.size())), questions);
}

inline std::string DosValues(const std::vector<int16_t>& values)
{
    // Copies the 16-bit values as they lie in memory, two bytes each. The explicit length keeps
    // zero bytes in the string.
    return {reinterpret_cast<const char*>(values.data()), 2 * values.size()};
}

inline std::string DosPoll(int item, int criterion, int run = 1)
{
    // Only the head of a poll: the caller appends one value for each participant, or the
    // statistics.
    return Bytes(8, item).Word(2, criterion).Word(6, run);
}

// Of four participants.
inline std::string DosData(const std::string& kind, const std::vector<std::string>& records,
                           const std::string& roster = "STAFF.VP0")
{
    // The 4 is fixed, so each poll in such a file needs four values.
    return DosFile(kind, Bytes(50).Text(0, Padded(roster, 12)).Word(48, 4), records);
}

// With the counts of the keys 1, 2 and 3.
inline std::string DosStatistics(int kind, int ones, int twos, int threes)
{
    // Counts of 2, 0 and 1 give 3 votes, a sum of 5 and a mean of 1.67. At least one count must be
    // above zero, or the mean is no number.
    const int all = ones + twos + threes, sum = ones + 2 * twos + 3 * threes;
    return Bytes(848)
        .Word(2, kind)
        .Word(4, 1)
        .Word(6, 3)
        .Put(12, ones)
        .Put(16, twos)
        .Put(20, threes)
        .Put(568, all)
        .Put(608, sum)
        .Put(688, float(sum) / float(all));
}

// Every group bears the ids -1 in its text and its scale.
inline std::string DosGroup(int id, bool overlaps, const std::string& text)
{
    // A whole stem and a whole scale are embedded: 27 + 293 = 320 is where the scale begins, and
    // 320 + 685 = 1005 is where the group's own words go on. If either record changes its length,
    // these offsets must follow.
    return Bytes(1021, id)
        .Text(2, Padded(text, 25))
        .Text(27, DosStem(-1, 0, text))
        .Text(320, DosChoice(-1, 0, 3, "North\\South\\West"))
        .Word(1005, overlaps)
        .Word(1007, 1)
        .Word(1009, id);
}

inline std::string DosRoster(int size, int names)
{
    std::vector<std::string> people;
    // Ids run downwards from 7, so they match neither the position nor the number of a
    // participant. The name holds a byte outside ASCII. With size 4 and three names, one
    // participant has none.
    for (int i = 0; i < names; ++i)
        people.push_back(Bytes(31, 7 - i).Text(2, Padded("Ren\x82", 25)).Word(27, 1).Word(29, 1));
    return DosFile("PARTICIPANT", Bytes(308).Word(260, 1).Word(262, size).Word(264, names), people);
}

inline std::string DosTopic(const std::string& name, const std::string& file)
{
    // The name is stored twice, short and long. An empty file name makes a topic with nothing
    // behind it.
    return Bytes(614).Text(2, Padded(name, 25)).Text(64, Padded(name, 256)).Word(582, 1).Text(588, Padded(file, 12));
}

// The first question was deleted, the second has no votes, and data set 1 is missing.
inline std::map<std::string, std::string> DosMeeting()
{
    const std::string scale = "Low\\Medium\\HIGH 5";
    // One word for each participant, with a bit for each label: in the overlapping group, 5 = 1 +
    // 4 is both North and West. The other group has one bit at most, and 0 is no choice.
    const auto answers = [](int group, const std::vector<int16_t>& bits) {
        return std::string(Bytes(30, group).Word(4, 1)) + DosValues(bits);
    };
    // The statistics must agree with the votes: item 4 has the votes 1, 1, 3 and -1, which is no
    // vote, hence the counts 2, 0 and 1. The questions are stored out of order, so that only their
    // place gives the sequence. Style files consist of two parts, and an offset such as 122 + 37
    // lies in the second.
    return {
        {"QUIZ.DQM", DosIndex({DosQuestion(7, 2, 2), DosQuestion(2, 0, 1), DosQuestion(4, 1, 1)})},
        {"QUIZ.DQS", DosSet("STEMS", {DosStem(7, 2, "Which is right?"), DosStem(2, 0, "Not polled"),
                                      DosStem(4, 1, "How much {caf\x82} in C:\\CAFE?")})},
        {"QUIZ.DQC", DosSet("CHOICES", {DosChoice(2, 6, 3, scale, 2), DosChoice(1, 0, 3, scale)})},
        {"QUIZ.DQB",
         DosFile(
             "QUESTSTYLE",
             Bytes(122 + 329).Word(10, -1).Word(26, 2).Text(122 + 37, Padded("All polls", 256)).Word(122 + 309, 3))},
        {"QUIZ.VQ0",
         DosData("QUESTIONDATA", {DosPoll(4, 0) + DosValues({1, 1, 3, -1}), DosPoll(7, 0) + DosValues({3, 3, 3, 2}),
                                  DosPoll(7, 0, 2) + DosValues({1, 1, 1, 1})})},
        {"QUIZ.RQ0", DosData("DISPLAYDATA",
                             {DosPoll(4, 0) + DosStatistics(1, 2, 0, 1), DosPoll(7, 0) + DosStatistics(6, 0, 1, 3)})},
        {"QUIZ.VQA", DosData("QUESTIONDATA", {DosPoll(2, 0) + DosValues({2, 2, 2, 2})})},
        {"IDEAS.DLM", DosFile("LIST", Bytes(400))},
        {"IDEAS.DLS", DosSet("STEMS", {DosStem(1, 1, "Grow"), DosStem(2, 0, "Save")})},
        {"IDEAS.DLC", DosSet("CHOICES", {DosChoice(1, 1, 3, scale), DosChoice(2, 4, 2, "Left side\\Right side")})},
        {"IDEAS.DLB", DosFile("LISTSTYLE", Bytes(377 + 471).Text(45, Padded("Our ideas", 256)).Word(377 + 447, 2))},
        {"IDEAS.VL0", DosData("QUESTIONDATA",
                              {DosPoll(1, 1) + DosValues({1, 2, 3, 3}), DosPoll(1, 2) + DosValues({100, 0, 50, -1})})},
        {"IDEAS.RL0", DosData("DISPLAYDATA",
                              {DosPoll(1, 1) + DosStatistics(1, 1, 1, 2), DosPoll(1, 2) + DosStatistics(4, 1, 1, 1)})},
        {"TEAMS.DGM", DosFile("GROUP", Bytes(316).Word(260, 2).Word(262, 5),
                              {DosGroup(5, true, "Markets"), DosGroup(2, false, "Region")})},
        {"TEAMS.DGB", DosFile("GROUPSTYLE", Bytes(622 + 28).Text(45, Padded("Where from?", 256)).Word(622 + 8, 4))},
        {"TEAMS.VG0", DosFile("GROUPDATA", Bytes(30).Text(0, "STAFF.VP0   ").Word(24, 4),
                              {answers(5, {5, 1, 0, 2}), answers(2, {1, 1, 4, 0})})},
        {"STAFF.DPM", DosRoster(4, 3)},
        {"STAFF.DPB", DosFile("PARSTYLE", Bytes(113).Word(105, 1))},
        {"DAY.DAM",
         DosFile("AGENDA", Bytes(316).Word(260, 3),
                 {DosTopic("The quiz", "QUIZ.DQM"), DosTopic("Ideas", "..\\IDEAS.DLM"), DosTopic("Lunch", "")})},
        {"DAY.DAB", DosFile("AGENDASTYLE", Bytes(315).Text(37, "Our day"))},
        {"TEMPLATE.DQM", DosIndex({DosQuestion(1, 0, 1)})},
        {"TEMPLATE.DQS", DosSet("STEMS", {DosStem(1, 0, "Agreed?")})},
        {"TEMPLATE.DQC", DosSet("CHOICES", {DosChoice(1, 1, 2, "YES\\NO")})},
        {"TEMPLATE.DCM", DosSet("CHOICES", {DosChoice(2, 0, 3, scale), DosChoice(1, 4, 2, "Left\\Right")})},
    };
}

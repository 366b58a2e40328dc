/*
 * Fills the folder of an open meeting with a roster, groups, a quiz, a rated list and an agenda,
 * by writing their files directly. Sets other than the roster start with Begin; their items are
 * saved first, and Poll then adds votes and the results computed from them. The agenda comes last,
 * as its topics name the files of the others. Votes and names follow from numbers by arithmetic,
 * without chance, so that tests can rely on them.
 */
#include "tests/support/voted_meeting.h"

#include "core/util/files/tool_files.h"
#include "core/util/meeting/choice_keys.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/results/statistics.h"
#include "info/datafiles/settings/keypads.h"
#include "info/datafiles/settings/settings.h"
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/choices.h"
#include "info/datafiles/tools/questions.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/tools/stems.h"
#include "info/datafiles/tools/topic_notes.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"

#include <stdexcept>

namespace {

using Labels = std::vector<std::string>;

// Joins paragraphs to one RTF text: "Yes" and "No" become {\rtf1\ansi Yes\par No}. The first is
// told by its address, so equal texts do no harm. Nothing is escaped: a brace or backslash in a
// paragraph would be read as RTF.
std::string Rich(const Labels& paragraphs)
{
    std::string text = R"({\rtf1\ansi )";
    for (const std::string& paragraph : paragraphs)
        text += (&paragraph == &paragraphs[0] ? "" : R"(\par )") + paragraph;
    return text + "}";
}

// The number of labels sets the range of keys: five labels mean keys 1 to 5. The same labels are
// stored twice, as RTF for the keys and as plain lines for the bars.
void SetScale(tWCHOICE0x04_tag& choice, int kind, const Labels& labels)
{
    choice.Kind = int16_t(kind);
    choice.LowestKey = 1;
    choice.HighestKey = choice.LabelCount = int16_t(labels.size());
    choice.KeyLabels = Rich(labels);
    std::string bars;
    for (const std::string& label : labels)
        bars += label + '\n';
    choice.BarLabels = bars;
}

// Stores one vote for each participant, numbered from 0, and the matching results. The vote
// function is called once for each, and may answer NoVote. Both files are written as additions, so
// a second call for the same item adds to what is there.
template <class Vote>
void Poll(const FileSetManager& set, int people, int item, const tWCHOICE0x04_tag& choice, int criterion, Vote vote)
{
    std::vector<int16_t> votes;
    for (int participant = 0; participant < people; ++participant)
        votes.push_back(int16_t(vote(participant)));
    tWQMDDATAFILEHEADER0x01_tag file;
    defaultVoteSet0x01(file, people);
    // These names must be those of the files that MakeRoster and MakeGroups create.
    file.Roster = "PEOPLE.WPM";
    file.Grouping = "WHO.WGM";
    const tWQMDDATARECORDHEADER0x01_tag header{{1, int16_t(item), -1, int16_t(criterion), choice.Kind, 0, 1, 1}};
    saveRsltData(set.GetDataPath(), file, header, votes, SaveAs::Addition);

    tWQMDDISPLAYFILEHEADER0x01_tag displayFile;
    defaultDisplaySet0x01(displayFile, -1);
    tWQMDDISPLAYRECORDHEADER0x01_tag display;
    int position = 0;
    // The display header is made from the vote header and the statistics from the same votes, so
    // that the stored results agree with the data file.
    saveDisplayData(set.GetDisplayPath(), displayFile, initDisplayHeader(display, header),
                    ComputeStatistics({votes}, {choice.Kind, 1, choice.HighestKey, -1, choice.CorrectKeys}), position,
                    SaveAs::Addition);
}

tWQUESTION0x01_tag Question(std::string_view name, const std::string& text, int kind, const Labels& labels)
{
    tWQUESTION0x01_tag question;
    defaultQuestion0x01(question, -1);
    question.Name = name;
    question.Stem.Text = Rich({text});
    question.Prompt.Text = Rich({"Please press a key"});
    SetScale(question.Choice, kind, labels);
    question.Kind = int16_t(kind);
    return question;
}

// Comes before Poll: the callers take the question's Id from the object after it was saved.
void Store(const FileSetManager& set, tWQUESTION0x01_tag& question, int place)
{
    question.Order = int16_t(place);
    saveQuestion(set.GetDefPath(), set.GetStemExt(), set.GetChoiceExt(), question, Change::Save, KeepPlace::No);
}

// Creates the set's files, marks it as titled and selects data set 0, before a caller asks for the
// data path.
void Begin(FileSetManager& set)
{
    set.CreateDefaultSet(true);
    set.SetUntitled(false);
    set.SetDataSet(0);
}

void MakeRoster(const VotedMeeting& meeting, const std::string& folder)
{
    tWPADDEFS0x01_tag keypads;
    defaultKeypadSettings0x01(keypads);
    keypads.Ports[0].HighestAddress = keypads.Ports[0].Keypads = int16_t(meeting.Participants);
    // A station with up to 250 keypads keeps the default model; 251 already need the large one.
    constexpr int onSmallStation = 250, largeModel = 2;
    if (meeting.Participants > onSmallStation)
        keypads.Ports[0].Model = largeModel;
    ParSetManager roster(folder, "PEOPLE");
    // Without this file the steps below have nothing to load, so the whole meeting is given up
    // with an exception.
    if (!roster.CreateDefaultParSet(keypads, true, true))
        throw std::runtime_error("the roster was not made");
    tWPARSET0x02_tag set;
    Participants people;
    loadParFile(roster.GetDefPath(), set, people);
    set.Method = RosterMethod::Named;
    set.Untitled = 0;
    // The participants exist already, by the defaults; they only get a name each, which depends on
    // their Id.
    for (tWPARTICIPANT0x02_tag& person : people)
        person.Name = VotedMeeting::NameOf(person.Id);
    saveParFile(roster.GetDefPath(), set, people);
}

void MakeGroups(const VotedMeeting& meeting, const std::string& folder)
{
    GrpSetManager set(folder, "WHO");
    Begin(set);
    auto region = Question("Region", "Where do you work?", pollkind::ExclusiveGroups, {"North", "South", "Overseas"});
    Store(set, region, 0);
    Poll(set, meeting.Participants, region.Id, region.Choice, -1, VotedMeeting::RegionOf);
    auto role = Question("Role", "What do you do here?", pollkind::ExclusiveGroups, {"Manager", "Staff"});
    Store(set, role, 1);
    // Participants 0 to 3 are managers and all others staff, so with four or fewer nobody is
    // staff.
    Poll(set, meeting.Participants, role.Id, role.Choice, -1, [](int participant) { return participant < 4 ? 1 : 2; });
}

void MakeQuestions(const VotedMeeting& meeting, const std::string& folder)
{
    QstSetManager set(folder, "QUIZ");
    Begin(set);
    tWQUESTION0x01_tag questions[] = {
        Question("Founded", "When was the company founded?", pollkind::CorrectAnswer, {"1962", "1974", "1988", "1995"}),
        Question("Largest market", "Which is our largest market?", pollkind::CorrectAnswer,
                 {"Brazil", "Germany", "Japan", "Canada"}),
        Question("Staff", "How many of us are there?", pollkind::CorrectAnswer, {"400", "900", "1,500", "2,200"}),
        Question("Strategy is clear", "I could explain our strategy to a new colleague.", pollkind::LabelChoices,
                 {"Strongly disagree", "Disagree", "Neutral", "Agree", "Strongly agree"}),
        Question("Mood", "How is your day so far?", pollkind::MaximumKey, Labels(7)),
        Question("Lunch", "Shall we break for lunch?", pollkind::LabelChoices, {"Yes", "No"})};
    // The seven empty labels gave this question the keys 1 to 7. Only the text is replaced here;
    // the range stays.
    questions[4].Choice.KeyLabels = Rich({"How is your day so far?", "Press @l@ for poor, up to @h@ for splendid."});
    for (int number = 1; tWQUESTION0x01_tag & question : questions) {
        // The first three questions have a correct answer, stored as 2, 4 and 8; the others store
        // 0. The same border divides the two subsets.
        question.Choice.CorrectKeys = int16_t(number <= 3 ? 1 << number : 0);
        question.Subsets = number <= 3 ? 1 : 2;
        Store(set, question, number - 1);
        // The sixth question gets no votes, so that the set also holds one that was never polled.
        if (number < 6)
            Poll(set, meeting.Participants, question.Id, question.Choice, -1,
                 [&](int participant) { return meeting.AnswerOf(participant, number); });
        ++number;
    }
    tWSUBSET0x02_tag subsets;
    defaultSubset0x02(subsets);
    subsets.Count = 2;
    subsets.Subsets[0].Name = "Knowledge";
    subsets.Subsets[1].Name = "Opinions";
    // The second subset needs its own number and order; the first keeps those of the defaults.
    subsets.Subsets[1].Number = subsets.Subsets[1].Order = 1;
    saveSubsets(set.GetSubsetPath(), subsets);
}

void MakeList(const VotedMeeting& meeting, const std::string& folder)
{
    const Labels ideas = {"Open an office in Lisbon",
                          "Shorten the weekly meeting",
                          "Give every team a budget of its own for training, and let it decide alone how to spend it",
                          "Replace the order system",
                          "Visit ten customers a year",
                          "Plant a roof garden"};
    LstSetManager set(folder, "IDEAS");
    Begin(set);
    std::vector<tWSTEM0x01_tag> items(size_t(meeting.Items));
    // The texts start again after the sixth: of eight items, the seventh is "Open an office in
    // Lisbon" once more.
    for (size_t place = 0; place < items.size(); ++place) {
        defaultStem0x01(items[place], -1);
        items[place].Order = int16_t(place);
        items[place].Text = Rich({ideas[place % ideas.size()]});
    }
    // The items are saved before the criteria, as their Ids go into the votes and into RatingOf
    // below.
    saveStemArray(set.GetStemPath(), "IDEAS", items, Which::All, Change::Save, KeepPlace::No);
    for (int place = 0; std::string_view name : {"Importance", "Effort"}) {
        ChoicePrompt criterion;
        defaultChoice0x04(criterion, criterion.Prompt, -1);
        criterion.Name = name;
        criterion.Order = int16_t(place++);
        criterion.Prompt.Text = Rich({"Rate the " + std::string(name)});
        SetScale(criterion, pollkind::LabelChoices, {"Very low", "Low", "Medium", "High", "Very high"});
        saveChoiceRecord(set.GetChoicePath(), "IDEAS", criterion, criterion.Prompt, Change::Save, KeepPlace::No);
        // Asking for participant 0 is enough: whether there is a rating depends on item and
        // criterion alone. An unrated pair gets no record at all, rather than one full of NoVote.
        for (const tWSTEM0x01_tag& item : items)
            if (VotedMeeting::RatingOf(0, item.Id, criterion.Id) != NoVote)
                Poll(set, meeting.Participants, item.Id, criterion, criterion.Id,
                     [&](int participant) { return VotedMeeting::RatingOf(participant, item.Id, criterion.Id); });
    }
}

void MakeAgenda(const std::string& folder)
{
    AgnSetManager set(folder, "DAY");
    Begin(set);
    // The files are named from a backslash on, without the meeting's folder, and must match the
    // sets made before.
    const std::tuple<std::string, int, std::string_view> topics[] = {
        {"Who is here today?", tool::Group, "\\WHO.WGM"},
        {"A quiz to warm up", tool::Question, "\\QUIZ.WQM"},
        {"Ideas for next year", tool::List, "\\IDEAS.WLM"}};
    for (int place = 0; const auto& [text, toolId, file] : topics) {
        tWAGNTOPIC0x01_tag topic;
        defaultAgnTopic0x01(topic, -1);
        topic.Name = text;
        topic.Text = Rich({text});
        topic.Order = int16_t(place++);
        topic.Tool = int16_t(toolId);
        topic.ToolFile = file;
        saveAgnTopic(set.GetDefPath(), topic, Change::Save, KeepPlace::No);
        // Read after the topic was saved, as the note is filed under its Id.
        int16_t id = topic.Id;
        saveTopicNote(set.GetStemPath(), "Allow ten minutes, and ask for questions afterwards.", id, id);
    }
}

} // namespace

// The last participant leaves question 2 out. In the first three, most answer with the question's
// own number and the rest with 4: for question 1, participants 0, 3 and 6 press 4, and 1 and 2
// press 1.
int VotedMeeting::AnswerOf(int participant, int question) const
{
    if (question == 2 && participant == Participants - 1)
        return NoVote;
    if (question <= 3)
        return participant % (question + 2) ? question : 4;
    // Squares spread the answers unevenly over the scale. Participant 2 gives 8 % 5 + 1 = 4 to
    // question 4, and 9 % 7 + 1 = 3 to question 5. The result reaches 5 or 7, which would not fit
    // a question with fewer keys.
    return (participant * participant + question) % (question == 4 ? 5 : 7) + 1;
}

// Item 2 has no rating for criterion 1, whoever is asked.
int VotedMeeting::RatingOf(int participant, int item, int criterion)
{
    if (item == 2 && criterion == 1)
        return NoVote;
    // The first part sets the item's level, the second spreads the participants around it. Item 1,
    // criterion 2, participant 4: 3 % 5 + 4 % 3 = 4. Item 5, criterion 1, participant 0 comes to 0
    // and is raised to 1; item 7 can come to 6 and is lowered to 5.
    return std::clamp((item * (criterion + 1)) % 5 + participant % (item % 3 + 2), 1, 5);
}

// Six first and five last names have no common factor, so 30 participants in a row get different
// names; number 30 is Anna Berg again, like 0. Number 7 is Ben Silva.
std::string VotedMeeting::NameOf(int participant)
{
    // One name has a letter beyond ASCII, written as a single byte and not as UTF-8.
    const Labels first = {"Anna", "Ben", "Chlo\xE9", "Dev", "Elif", "Femi"};
    const Labels last = {"Berg", "Okafor", "Silva", "Novak", "Tanaka"};
    const size_t number = size_t(participant);
    return first[number % first.size()] + ' ' + last[number % last.size()];
}

// The files are written without the manager's knowledge, so it is told afterwards which roster and
// groups are current, and its count of participants is cleared last.
void VotedMeeting::Make(MtgDocManager& manager) const
{
    const std::string folder = manager.DataFolder();
    MakeRoster(*this, folder);
    MakeGroups(*this, folder);
    MakeQuestions(*this, folder);
    MakeList(*this, folder);
    MakeAgenda(folder);
    manager.Paths().SetActiveRoster("PEOPLE");
    manager.Paths().SetCurrent(tool::Roster, "PEOPLE.WPM");
    manager.Paths().SetCurrent(tool::Group, "WHO.WGM");
    manager.EvClearParCount();
}

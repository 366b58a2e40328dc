/*
 * Offers the questions of a document to editors, polls and reports, by passing each call to the
 * tool's QuestionCache once CheckSetManager has agreed. Changes to single questions go through
 * Told, so the views learn of them after success. Votes and statistics lie in two stores of their
 * own, keyed by question id, and are erased or merged separately from the questions.
 */
#include "app/common/data/question_set_doc.h"

#include "info/datafiles/base/pick_names.h"
#include "info/settings/subsets/label_list.h"
#include "info/workspace/documents/touched_votes.h"
#include "info/workspace/notifications.h"

int QuestionSetDoc::GetQuestionCount()
{
    return CheckSetManager() ? Questions().GetCount() : 0;
}

QuestionSetDoc::Names QuestionSetDoc::LoadQuestionNames()
{
    // A failed read and an empty set look the same to the caller: no names.
    return CheckSetManager() ? Questions().Load().value_or(Names()) : Names();
}

bool QuestionSetDoc::SaveQuestionPlaces(std::span<const tWPICKEMNAME_tag> names)
{
    return CheckSetManager() && Questions().SavePlaces(names);
}

bool QuestionSetDoc::LoadQuestionName(tWPICKEMNAME_tag& name)
{
    return CheckSetManager() && Questions().LoadName(name);
}

bool QuestionSetDoc::SaveQuestionName(const tWPICKEMNAME_tag& name)
{
    return CheckSetManager() && Questions().SaveName(name);
}

bool QuestionSetDoc::LoadQuestion(int id, tWQUESTION0x01_tag& question, QuestionCache::Faults faults)
{
    return CheckSetManager() && Questions().LoadQuestion(id, question, faults);
}

bool QuestionSetDoc::LoadAllQuestions(QstRecordContainer& questions)
{
    return CheckSetManager() && Questions().LoadAllQuestions(questions);
}

bool QuestionSetDoc::SaveQuestion(tWQUESTION0x01_tag& question, Side side, KeepPlace keep, Tell tell)
{
    const bool saved = CheckSetManager() && Questions().SaveQuestion(question, side, keep);
    return Told(saved, tell, SavedEvent, question.Id);
}

bool QuestionSetDoc::CopyAndSaveQuestion(tWQUESTION0x01_tag& question, bool withData)
{
    // The copy has to exist first, since the save then goes into it; if copying fails, nothing is
    // saved.
    return CreateCopy(withData) && SaveQuestion(question, EditInfo.InsertBefore ? Side::Before : Side::After);
}

bool QuestionSetDoc::DeleteQuestion(int id)
{
    return Told(CheckSetManager() && Questions().DeleteQuestion(id), Tell::Views, vn::RecordDeleted, id);
}

// The question itself is always first, also when the index cannot be read. With question 4 on
// scale 7 and index entries 4 on 7, 5 on 7 and 6 on 9, the result is 4 and 5. A scale id of 0 or
// below is shared with nobody.
std::vector<int> QuestionSetDoc::WithAnswersOf(const tWQUESTION0x01_tag& question)
{
    std::vector<tWQUESTPREFIX_tag> all;
    std::vector<int> ids = {question.Id};
    if (question.Choice.Id > 0 && CheckSetManager() && CheckError(loadQmdOrder(GetDefPath(), all), GetDefPath()))
        for (const tWQUESTPREFIX_tag& other : all)
            if (other.ChoiceId == question.Choice.Id && other.Id != question.Id)
                ids.push_back(other.Id);
    return ids;
}

bool QuestionSetDoc::IsChoiceShared(const tWQUESTION0x01_tag& question)
{
    // The list includes the question itself, so one entry means that no other question uses the
    // scale.
    return WithAnswersOf(question).size() > 1;
}

bool QuestionSetDoc::EraseQuestionVotes(int id)
{
    // Votes go before statistics, because statistics are counted from them. If the votes cannot be
    // erased, the statistics stay too.
    return CheckSetManager() && Votes.EraseVotes(id) && Display.EraseDisplay(id);
}

bool QuestionSetDoc::EraseQuestionData(int id)
{
    return ChangeWithout(VotesHere(id), [&] { return EraseQuestionVotes(id); });
}

void QuestionSetDoc::ClearSetManager()
{
    GraphedDoc::ClearSetManager();
    // Names read from the previous data set would otherwise still be served from memory.
    Questions().Forget();
}

void QuestionSetDoc::GetSubsetLabels(LabelList& labels)
{
    labels.clear();
    for (const tWPICKEMNAME_tag& name : LoadQuestionNames())
        labels.push_back({name.Subsets, name.Name.Str()});
}

void QuestionSetDoc::SetSubsetLabels(const LabelList& labels)
{
    Names names = LoadQuestionNames();
    // Labels and names are paired by position, so labels must keep the order that GetSubsetLabels
    // gave. With five names and three labels, the first three masks change and all five names are
    // saved.
    for (size_t i = 0; i < std::min(names.size(), labels.size()); ++i)
        names[i].Subsets = labels[i].Mask;
    if (!names.empty())
        SaveQuestionPlaces(names);
}

bool QuestionSetDoc::MergeVotes(const VoteMatrix& matrix, int subMeeting, std::span<const tCONSPARMAP_tag> map)
{
    const Names names = LoadQuestionNames();
    // Only columns whose item is a question of this document are merged; without any names the
    // votes are left alone and the answer is false.
    return !names.empty() && Votes.MergeColumns(matrix, subMeeting, map, [&](const VoteStore::Header& header) {
        return FindName(names, header.ItemId) != nullptr;
    });
}

bool QuestionSetDoc::LoadDisplayRecord(int position, tWGRAPHSTATS0x01_tag& stats)
{
    // LoadRecord takes a place as a number of 0 or below, so place 2 is passed as -2, and the item
    // and run are then ignored. A negative place must be refused here, as its sign would turn it
    // into a search by item.
    return position >= 0 && Display.LoadRecord(-1, 0, stats, -position);
}

int QuestionSetDoc::VerifyQuestionFiles()
{
    tWQUESTION0x01_tag first;
    // This reads the question at place 0 straight from the files, past the names in memory.
    const int code = loadQuestion(GetDefPath(), GetStemExt(), GetChoiceExt(), 0, first);
    // A set without questions is no fault, so Nothing also comes back as Done.
    if (code >= filecode::Nothing)
        return filecode::Done;
    // The files are tried in turn to find the one to name. If index and stems both open, the
    // choice file is named by elimination, without being opened here.
    FaultyFile = QmdFile().Open(GetDefPath()) != filecode::Done     ? GetDefPath()
                 : StemFile().Open(GetStemPath()) != filecode::Done ? GetStemPath()
                                                                    : GetChoicePath();
    return code;
}

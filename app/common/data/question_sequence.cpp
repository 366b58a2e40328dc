#include "app/common/data/question_sequence.h"

#include "app/common/data/question_set_doc.h"
#include "app/polling/poll/polled_subsets.h"
#include "core/util/meeting/choice_labels.h"
#include "info/datafiles/tools/questions.h"

#include <map>

QuestionSequence::QuestionSequence(QuestionSetDoc& document, int screenKind)
    : BsePollSelectionMgr(document), Questions(document), ScreenKind(screenKind)
{
}

void QuestionSequence::FillPollingArray()
{
    const QuestionSetDoc::Names names = Questions.LoadQuestionNames();
    QstRecordContainer all; // what cannot be read is told when it is polled
    getAllQuestions(Questions.GetDefPath(), Questions.GetStemExt(), Questions.GetChoiceExt(), all);
    const auto isFinished = [&](int id) {
        const tWQUESTION0x01_tag* question = all.Find(id);
        return !question || HasAnswers(question->Choice);
    };
    BySubset = Series && OpensBySubset();
    for (uint32_t subset : BySubset ? PolledSubsets(Questions) : std::vector<uint32_t>{0})
        for (const tWPICKEMNAME_tag& name : names)
            if (IsRequested(name.Id) && (!subset || name.Subsets & subset))
                Screens.push_back({.Kind = ScreenKind,
                                   .ItemId = name.Id,
                                   .Active = name.Active && isFinished(name.Id),
                                   .Method = name.Kind,
                                   .Subset = subset});
}

void QuestionSequence::LoadRunNumbers()
{
    std::map<int, int> voted, last;
    VisitRecords([&](const tWQMDDATARECORDHEADER0x01_tag& header, bool hasVotes) {
        int& run = last[header.ItemId];
        run = std::max<int>(run, header.Run);
        if (hasVotes)
            voted[header.ItemId] = std::max<int>(voted[header.ItemId], header.Run);
    });
    for (VoteScreen& screen : Screens) {
        screen.Run = voted[screen.ItemId];
        screen.LastRun = last[screen.ItemId];
    }
}

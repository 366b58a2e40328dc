/*
 * Writes the polled questions of a set as delimited text. `Load` first gathers the questions and
 * the vote matrix and marks who voted; then follow participants, groups, votes and, if the
 * settings ask for them, the question texts. Columns and questions are kept in two parallel lists,
 * one entry for each poll, so a question polled twice appears twice.
 */
#include "app/question/data/qst_export.h"

#include "app/common/export/document_export.h"
#include "app/question/data/qst_document.h"
#include "core/app/base_app.h"
#include "core/util/meeting/choice_labels.h"
#include "core/util/meeting/item_letters.h"
#include "info/datafiles/tools/text_substitution.h"
#include "records/poll_kind.h"

namespace text {
constexpr uint32_t Votes = 19346, Questions = 19347, Participants = 19348;
constexpr uint32_t NoVotes = 19349, NoQuestions = 19350, Exported = 19351, NoGroupVotes = 19352;
} // namespace text

namespace {

class QstDataExport
{
public:
    QstDataExport(QstSetDocument& document, TextExport& out) : Doc(document), Out(out) {}

    // `Load` must run first, because it marks the voters in `Out` before the participants are
    // written. Votes are written only when there is a roster.
    bool Write()
    {
        if (!Load())
            return false;
        Out.WriteParticipants(text::Participants);
        WriteGroupsOf(Doc, Out, text::NoGroupVotes);
        if (Out.HasRoster())
            WriteVotes();
        if (Out.Settings.ItemTexts)
            WriteDefinitions();
        return true;
    }

private:
    // Warns and returns false when there are no questions or no votes, so nothing has been written
    // by then.
    bool Load()
    {
        if (!Doc.LoadAllQuestions(Questions) || Questions.Empty()) {
            BaseApp->SysWarning(text::NoQuestions);
            return false;
        }
        if (!Doc.DataExists() || !Doc.LoadVoteMatrix(Matrix, true)) {
            BaseApp->SysWarning(text::NoVotes);
            return false;
        }
        for (int place = 0; place < Matrix.Cols(); ++place) {
            // Points into `Questions`, which must not change afterwards. The question is found
            // because `LoadVoteMatrix` drops the columns of deleted ones.
            Asked.push_back(Questions.Find(Matrix.GetColHeaders()[size_t(place)].ItemId));
            Columns.push_back({place, Matrix.Column(place)});
            Out.MarkVoters(Matrix.Column(place));
        }
        return true;
    }

    // Bit n of `CorrectKeys` stands for key n. With four labels, no zero key and the bits 1 and 3
    // set (value 10), keys 1 to 4 are tested and the result is 1 and 3 with the delimiter between
    // them. The limit of 16 keeps the key below bit 16.
    std::string CorrectKeys(const tWCHOICE0x04_tag& choice) const
    {
        std::string keys;
        const int lowest = choice.ZeroKey ? 0 : 1;
        for (int key = lowest; key < std::min(lowest + choice.LabelCount, 16); ++key)
            if (choice.CorrectKeys >> key & 1)
                keys += (keys.empty() ? "" : std::string(1, Out.Delimiter())) + std::to_string(key);
        return keys;
    }

    void WriteVotes()
    {
        Out.Heading(text::Votes);
        Out.Field(int(Out.Positions().size())).Field(int(Columns.size())).EndLine();
        // Two empty fields move the correct keys two columns to the right; after them comes one
        // field for each poll.
        Out.Field().Field();
        for (const tWQUESTION0x01_tag* question : Asked)
            Out.Quoted(CorrectKeys(question->Choice));
        Out.EndLine();
        Out.WriteVotes(Columns);
    }

    void WriteDefinitions()
    {
        Out.Heading(text::Questions);
        for (size_t i = 0; i < Asked.size(); ++i) {
            const tWQUESTION0x01_tag& question = *Asked[i];
            // The letter comes from the column's place in the matrix, so it names the poll and not
            // the question.
            Out.Quoted(createFamilyLetterBar(Columns[i].Place) + " - " + question.Name.Str()).EndLine();
            Out.Quoted(ExportedLabel(question.Stem.Text)).EndLine();
            WriteScale(question.Choice);
        }
    }

    void WriteScale(const tWCHOICE0x04_tag& choice)
    {
        const KeyRange keys = getMinMaxKey(choice);
        // Scales with a label for each key list them all. The others get one row: a 1, the label
        // text filled in with the keys, and the bar label of the lowest key.
        if (choice.Kind == pollkind::LabelChoices || choice.Kind == pollkind::CorrectAnswer)
            Out.WriteKeyLabels(choice, keys);
        else
            Out.Field(1)
                .Quoted(ExportedLabel(labels::Filled(choice.KeyLabels, std::string::npos, labels::Keys(choice))))
                .Quoted(getChoiceBarLabels(choice, keys.Low, keys.Low)[0]);
        Out.EndLine();
    }

    QstSetDocument& Doc;
    TextExport& Out;
    QstRecordContainer Questions;
    VoteMatrix Matrix;
    std::vector<TextExport::Column> Columns;
    std::vector<const tWQUESTION0x01_tag*> Asked; // one for each column
};

} // namespace

bool ExportQuestions(QstSetDocument& document, std::string_view name, const tWEXPSETTINGS_tag& settings)
{
    return ExportDocument(document, name, settings, text::Exported,
                          [&](TextExport& out) { return QstDataExport(document, out).Write(); });
}

#include "app/list/data/lst_export.h"

#include "app/common/export/document_export.h"
#include "app/list/data/lst_document.h"
#include "core/app/base_app.h"
#include "core/util/meeting/compare_labels.h"
#include "core/util/meeting/item_letters.h"
#include "info/datafiles/tools/text_substitution.h"

namespace text {
constexpr uint32_t Votes = 18992, Items = 18993, Participants = 18994, Exported = 18995;
constexpr uint32_t NothingToExport = 18996, NoVotes = 18997, NoGroupVotes = 18998, PairVotes = 18999;
} // namespace text

namespace {

class ListDataExport
{
public:
    ListDataExport(ListSetDocument& document, TextExport& out) : Doc(document), Out(out) {}

    bool Write()
    {
        if (!Doc.LoadChoiceRecords(Criteria) || Criteria.Empty() || !Doc.LoadListOrder(Order)) {
            BaseApp->SysWarning(text::NothingToExport);
            return false;
        }
        Criteria.Sort();
        LoadVotes();
        Out.WriteParticipants(text::Participants);
        WriteGroupsOf(Doc, Out, text::NoGroupVotes);
        for (const Table& table : Tables) {
            if (Out.Settings.CriterionHeadings)
                WriteHeading(table);
            if (Out.HasRoster() && table.Votes.Cols() > 0)
                WriteVotes(table);
        }
        if (Out.Settings.ItemTexts)
            WriteItems();
        return true;
    }

private:
    struct Table
    {
        const tWCHOICE0x04_tag* Criterion;
        VoteMatrix Votes;
        bool OfPairs = false; // each has a column, as a comparison that is not finished has no scores yet
    };

    void LoadVotes()
    {
        Doc.Display.ScoreTagged(Order, Criteria);
        Rated = Doc.Votes.RatedItems();
        for (const ChoicePrompt& criterion : Criteria) {
            VoteMatrix votes;
            const bool ofPairs = ItemsRatedOn(criterion.Id, Rated) == 0;
            if (ofPairs && !LoadPairs(criterion, votes))
                continue;
            if (!ofPairs && Out.HasRoster() &&
                !Doc.Votes.LoadItemVoteMatrix(Order, criterion.Id, criterion.Kind, votes, false)) {
                votes = {};
                BaseApp->DoMessage(text::NoVotes, MsgType::Warning, {Doc.GetDataPath()});
            }
            for (int column = 0; column < votes.Cols(); ++column)
                Out.MarkVoters(votes.Column(column));
            Tables.push_back({&criterion, std::move(votes), ofPairs});
        }
    }

    bool LoadPairs(const tWCHOICE0x04_tag& criterion, VoteMatrix& pairs)
    {
        return criterion.Kind == pollkind::PairedComparison && Doc.Votes.HasVoteData() &&
               Doc.Votes.LoadCompareMatrix(criterion.Id, pairs) && pairs.Cols() > 0;
    }

    void WriteHeading(const Table& table)
    {
        const tWCHOICE0x04_tag& criterion = *table.Criterion;
        Out.EndLine();
        Out.Field(criterion.Name.View()).EndLine();
        if (table.OfPairs)
            return; // the labels are those of scores
        const bool pairs = criterion.Kind == pollkind::PairedComparison;
        tWCHOICE0x04_tag shown = criterion;
        tWPROMPT0x01_tag prompt;
        FillPlaceholders(shown, prompt);
        const std::string sides = shown.KeyLabels.Str();
        if (const size_t between = sides.find(_CompareSep); pairs && between != sides.npos)
            shown.KeyLabels = labels::Plain(sides.substr(0, between)) + " / " +
                              labels::Plain(sides.substr(between + _CompareSep.size()));
        Out.WriteKeyLabels(shown, pairs ? getMinMaxKeyCompareSingleGraph() : getMinMaxKey(criterion));
    }

    void WriteVotes(const Table& table)
    {
        std::vector<TextExport::Column> columns;
        for (int place = 0; place < table.Votes.Cols(); ++place) {
            const tWQMDDATARECORDHEADER0x01_tag& header = table.Votes.GetColHeaders()[size_t(place)];
            if (table.OfPairs)
                columns.push_back(
                    {LetterOf(header.ItemId) + "/" + LetterOf(header.SecondId), table.Votes.Column(place)});
            else if (Rated.contains({int(Order[size_t(place)].Id), int(table.Criterion->Id)}))
                columns.push_back({createFamilyLetterBar(place), table.Votes.Column(place)});
        }
        Out.Heading(table.OfPairs ? text::PairVotes : text::Votes);
        Out.Field(int(Out.Positions().size())).Field(int(columns.size())).EndLine();
        Out.WriteVotes(columns);
    }

    std::string LetterOf(int item) const { return createFamilyLetterBar(locateStemId(Order, item)); }

    void WriteItems()
    {
        Out.Heading(text::Items);
        int place = 0;
        for (const tWSTEM0x01_tag& item : Doc.GetStems())
            Out.Quoted(createFamilyLetterBar(place++) + " - " + ExportedLabel(item.Text)).EndLine();
    }

    ListSetDocument& Doc;
    TextExport& Out;
    ChoiceRecordContainer Criteria;
    std::vector<tWSTEMPREFIX_tag> Order;
    std::set<std::pair<int, int>> Rated;
    std::vector<Table> Tables; // of the criteria that have votes
};

} // namespace

bool ExportList(ListSetDocument& document, std::string_view name, const tWEXPSETTINGS_tag& settings)
{
    return ExportDocument(document, name, settings, text::Exported,
                          [&](TextExport& out) { return ListDataExport(document, out).Write(); });
}

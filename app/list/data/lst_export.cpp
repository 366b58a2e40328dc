/*
 * Writes a list as text: participants, groups, then a heading and votes for each criterion that
 * was rated, and last the item texts if wanted. ExportList hands ExportDocument a callback, which
 * runs one ListDataExport on the open output. Its Write loads everything before the first line
 * goes out, because the participants come first but the votes tell who took part.
 */
#include "app/list/data/lst_export.h"

#include "app/common/export/document_export.h"
#include "app/list/data/lst_document.h"
#include "core/app/base_app.h"
#include "core/util/meeting/compare_labels.h"
#include "core/util/meeting/item_letters.h"
#include "info/datafiles/tools/text_substitution.h"

namespace text {
constexpr uint32_t Votes = 18992, Items = 18993, Participants = 18994, Exported = 18995;
constexpr uint32_t NothingToExport = 18996, NoVotes = 18997, NoGroupVotes = 18998;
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
        // Must come before LoadVotes, whose tables point at the criteria in this container;
        // sorting later could leave them pointing at others.
        Criteria.Sort();
        LoadVotes();
        Out.WriteParticipants(text::Participants);
        WriteGroupsOf(Doc, Out, text::NoGroupVotes);
        for (const Table& table : Tables) {
            if (Out.Settings.CriterionHeadings)
                WriteHeading(*table.Criterion);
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
    };

    // Criteria that nobody rated get no table. When votes can't be read, a warning follows and the
    // matrix is emptied, so the criterion keeps its heading but Write skips its votes.
    void LoadVotes()
    {
        Rated = Doc.Votes.RatedItems();
        for (const ChoicePrompt& criterion : Criteria) {
            if (std::ranges::none_of(Rated, [&](auto& one) { return one.second == criterion.Id; }))
                continue;
            VoteMatrix& votes = Tables.emplace_back(Table{&criterion}).Votes;
            if (Out.HasRoster() && !Doc.Votes.LoadItemVoteMatrix(Order, criterion.Id, criterion.Kind, votes, false)) {
                votes = {};
                BaseApp->DoMessage(text::NoVotes, MsgType::Warning, {Doc.GetDataPath()});
            }
            for (int column = 0; column < votes.Cols(); ++column)
                Out.MarkVoters(votes.Column(column));
        }
    }

    // Works on a copy, so the criterion keeps its placeholders. The labels of a pair are split
    // after filling, and each side is made plain by itself: the two sides end up as "Left /
    // Right".
    void WriteHeading(const tWCHOICE0x04_tag& criterion)
    {
        Out.EndLine();
        Out.Field(criterion.Name.View()).EndLine();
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
        const tWCHOICE0x04_tag& criterion = *table.Criterion;
        std::vector<TextExport::Column> columns;
        // Except for pairs, a column's number is the item's place in Order, and unrated items are
        // left out. With items 4 and 9 in Order and only 9 rated on this criterion, just column 1
        // is written, still under place 1. Columns of pairs are all taken, without a look at
        // Order.
        for (int place = 0; place < table.Votes.Cols(); ++place)
            if (criterion.Kind == pollkind::PairedComparison ||
                Rated.contains({int(Order[size_t(place)].Id), int(criterion.Id)}))
                columns.push_back({place, table.Votes.Column(place)});
        Out.Heading(text::Votes);
        // Counts all items of the list, including those whose columns were left out.
        Out.Field(int(Out.Positions().size())).Field(int(Order.size())).EndLine();
        Out.WriteVotes(columns);
    }

    void WriteItems()
    {
        Out.Heading(text::Items);
        // The letters follow the place in the list, counted from 0, and not the item's id.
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

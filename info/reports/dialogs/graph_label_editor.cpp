// The words and titles of graphs, and those of the data box.
#include "info/reports/report_commands.h"

#include "core/app/base_app.h"
#include "info/datafiles/base/file_codes.h"
#include "info/datafiles/settings/settings.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/reports/dialogs/label_sheet.h"
#include "info/workspace/notifications.h"
#include "platform/window/frames/frame.h"

namespace text {
constexpr uint32_t GraphLabels = 19683;
}
namespace dialog {
constexpr uint32_t AvgCorrect = 1896, Frequency = 1894, Statistic = 1895, Groups = 1897, Databox = 1900, General = 1898;
}

namespace {

// The keys of the fields: first the places of `GraphLabel`, then these.
enum Key
{
    // The order of these keys matters. Those below Variability index the array of labels, the four
    // from Variability to Cumulative pick single fields in GraphTexts::Label, and the three after
    // them are check boxes. Get and Set tell the ranges apart by comparison, so a new key must go
    // into the range it belongs to, with FirstTitle last.
    Variability = std::extent_v<decltype(tWGRAPHLABELS0x02_tag::Labels)>,
    Responses,
    Abstains,
    Cumulative,
    UseGraphAverage,
    UseGraphVariability,
    TitleFromQuestion,
    FirstTitle // and the places of `GraphTitle`
};

constexpr int TitleKey(int title)
{
    return FirstTitle + title;
}

std::vector<LabelPageDesc> LabelPages()
{
    // A row with a fourth number is a check box. While 7090 is checked, the edit 7085 and its
    // label 7092 are disabled; 7070 names just the edit 7071, and its second id stays 0, which the
    // page skips.
    return {
        {dialog::AvgCorrect,
         8220000,
         {{7052, 8220011, GraphLabel::Average},
          {7061, 8220012, GraphLabel::PercentCorrect},
          {7074, 8220013, GraphLabel::ParticipantResponse},
          {7080, 8220021, TitleKey(GraphTitle::AllPolls)},
          {7077, 8220022, TitleKey(GraphTitle::AllCriteria)},
          {7079, 8220023, TitleKey(GraphTitle::PercentCorrect)}}},
        {dialog::Frequency,
         8220100,
         {{7053, 8220111, GraphLabel::Frequency},
          {7054, 8220112, GraphLabel::Percent},
          {7078, 8220121, TitleKey(GraphTitle::ResponseAllCriteria)},
          {7076, 8220122, TitleKey(GraphTitle::Results)}}},
        {dialog::Statistic,
         8220200,
         {{7055, 8220211, GraphLabel::Diversity},
          {7056, 8220212, GraphLabel::Consensus},
          {7057, 8220213, GraphLabel::StandardDeviation},
          {7058, 8220214, GraphLabel::Variance},
          {7075, 8220221, TitleKey(GraphTitle::Variability)}}},
        {dialog::Groups,
         8220300,
         {{7060, 8220311, GraphLabel::All},
          {7072, 8220321, GraphLabel::Yes},
          {7073, 8220322, GraphLabel::No},
          {7071, 8220312, TitleKey(GraphTitle::Groups)},
          {7070, 8220331, TitleFromQuestion, 7071}}},
        {dialog::Databox,
         8220600,
         {{7085, 8220611, GraphLabel::DataBoxAverage},
          {7090, 8220612, UseGraphAverage, 7085, 7092},
          {7086, 8220621, Variability},
          {7091, 8220622, UseGraphVariability, 7086, 7093},
          {7087, 8220631, Responses},
          {7088, 8220632, Abstains},
          {7089, 8220633, Cumulative}}},
        {dialog::General,
         8220400,
         {{7059, 8220411, GraphLabel::PressAnyKey},
          {7082, 8220412, GraphLabel::Abstain},
          {7084, 8220413, GraphLabel::SampleData}}},
    };
}

struct GraphTexts
{
    tWGRAPHLABELS0x02_tag Labels;
    tWDSPTITLESET0x01_tag Titles;

    std::string Get(int key)
    {
        if (key >= FirstTitle)
            return labels::Plain(Titles.Titles[key - FirstTitle].Text);
        if (key < UseGraphAverage)
            return Label(key).Str();
        const bool on = key == UseGraphAverage       ? Labels.UseGraphAverage
                        : key == UseGraphVariability ? Labels.UseGraphVariability
                                                     : Titles.GroupTitleFromQuestion;
        return on ? "1" : "";
    }

    void Set(int key, std::string_view text)
    {
        // A page that is left stores all its fields, touched or not. As Get gives a title without
        // its formatting, an equal text must not be written back.
        if (text == Get(key))
            return; // a title from elsewhere keeps its formatting
        if (key >= FirstTitle)
            Titles.Titles[key - FirstTitle].Text = labels::FromPlain(text, sizeof(tWDSPTITLE_tag));
        else if (key == UseGraphAverage)
            Labels.UseGraphAverage = !text.empty();
        else if (key == UseGraphVariability)
            Labels.UseGraphVariability = !text.empty();
        else if (key == TitleFromQuestion)
            Titles.GroupTitleFromQuestion = !text.empty();
        else
            Label(key) = text;
    }

    void Take(GraphTexts& from, LabelEdtSheet::Fields only)
    {
        // An empty `only` copies both records whole, even values that no field shows, and the loop
        // then has nothing to do. Otherwise the rest of this object stays as it was.
        if (only.empty())
            *this = from;
        for (const LabelField& field : only)
            Set(field.Key, from.Get(field.Key));
    }

    TextField<256>& Label(int key)
    {
        // Good for keys below UseGraphAverage alone: Abstains, for one, is Variability + 2 and
        // picks others[2]. The list must follow the order of the enum.
        TextField<256>* others[] = {&Labels.Variability, &Labels.Responses, &Labels.Abstains, &Labels.Cumulative};
        return key < Variability ? Labels.Labels[key] : *others[key - Variability];
    }
};

class GraphLabelSheet : public LabelEdtSheet
{
public:
    // The base class makes the pages before Working exists. That works because a page asks for its
    // texts when it becomes active, not in its constructor.
    GraphLabelSheet(TWindow* parent, tWGRAPHLABELS0x02_tag& labels, tWDSPTITLESET0x01_tag& titles)
        : LabelEdtSheet(parent, text::GraphLabels, tWBEHTEMPLATE_tag::Kinds::GraphLabels, LabelPages()), Labels(labels),
          Titles(titles), Working{labels, titles}
    {
    }

protected:
    std::string GetText(int key) override { return Working.Get(key); }
    void SetText(int key, std::string_view text) override { Working.Set(key, text); }
    int LimitOf(int key) const override
    {
        return int(key >= FirstTitle ? sizeof Titles.Titles[0] : sizeof Labels.Labels[0]) - 1;
    }

    bool Commit() override
    {
        // The caller's records change before the views are told, so that these find the new texts.
        Labels = Working.Labels;
        Titles = Working.Titles;
        BaseApp->NotifyAllViews(vn::LookFeel);
        return true;
    }

    bool AsksOnCancel() const override { return false; }

    bool LoadTemplate(const std::string& path, Fields only) override
    {
        // Read into a separate object, so that a file that fails leaves the working copy as it
        // was.
        GraphTexts stored;
        if (loadGraphLabels(path, stored.Labels, stored.Titles) != filecode::Done)
            return false;
        Working.Take(stored, only);
        return true;
    }

    bool SaveTemplate(const std::string& path, Fields only) override
    {
        GraphTexts stored;
        // The stored texts come first and the chosen ones go over them: saving one page keeps what
        // the file held for the others.
        loadGraphLabels(path, stored.Labels, stored.Titles); // or the defaults
        stored.Take(Working, only);
        return saveGraphLabels(path, stored.Labels, stored.Titles) == filecode::Done;
    }

private:
    // These are the caller's own records and must outlive the sheet.
    tWGRAPHLABELS0x02_tag& Labels;
    tWDSPTITLESET0x01_tag& Titles;
    GraphTexts Working;
};

} // namespace

bool EditGraphLabels(TFrameWindow* frame, MtgDocManager&, tWGRAPHLABELS0x02_tag& labels, tWDSPTITLESET0x01_tag& titles)
{
    // Apply writes to the records as well, so they may have changed even when the sheet is then
    // closed without OK and this gives false.
    return GraphLabelSheet(frame, labels, titles).Execute() == int(control::Ok);
}

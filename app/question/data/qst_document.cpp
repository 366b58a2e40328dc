/*
 * Ties a question set to its files, views and way of polling. Opened by itself, it starts a
 * series, a loop, a pick or a new question on the spot, as its kind and behaviours demand. The
 * behaviours also supply the defaults of new questions and the handling of votes that exist
 * already. `SeqInfo` carries the state of the series from one view to the next.
 */
#include "app/question/data/qst_document.h"

#include "app/common/data/document_file.h"
#include "app/question/data/qst_export.h"
#include "app/question/dialogs/question_selector.h"
#include "app/question/views/qst_views.h"
#include "core/app/base_app.h"
#include "core/dialogs/boxes/poll_questions.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/workspace/requests.h"
#include "info/workspace/views/base_view.h"
#include "records/poll_kind.h"

namespace text {
constexpr uint32_t ToolName = 19318, NothingToPoll = 19329, NoEditor = 19330;
}

// `Behaviors` is declared before `BehaviorsOnDisk` and so already exists when its file is tied to
// it; keep that order in the class.
QstSetDocument::QstSetDocument(MtgDocManager& manager)
    : QuestionSetDoc(manager, vn::QuestionSaved),
      BehaviorsOnDisk(*this, Behaviors,
                      {defaultQstBehaviors0x01, loadQstBehaviors, saveQstBehaviors, transferQstBehaviors}),
      Choices(CachedFileOf(*this, &ToolSetDoc::GetChoicePath)),
      Definitions(CachedFileOf(*this, &ToolSetDoc::GetDefPath), tool::Question)
{
}

std::string QstSetDocument::GetApplicationTitle()
{
    return GetString(text::ToolName);
}

int QstSetDocument::GetToolTypeId()
{
    return tool::Question;
}

bool QstSetDocument::IsTurboSet()
{
    return CheckSetManager() && Set->IsTurbo();
}

// The cached scales belong to the set that is being let go and must not be served for the next
// one.
void QstSetDocument::ClearSetManager()
{
    QuestionSetDoc::ClearSetManager();
    Choices.Forget();
}

// A turbo set goes straight to the editor, whatever `OpenAction` says. A pick opens the question
// view even when the set is empty; the other ways need at least one question.
bool QstSetDocument::StartByItself()
{
    if (IsTurboSet()) {
        SeqInfo.EndFlag = 1;
        return EditNewTurboQuestion();
    }
    const int action = Behaviors.OpenAction;
    if (action == qstopen::Pick)
        return ActivatePick(viewid::Questions);
    // Set before the poll is activated, since `GetDataHandling` reads it.
    AddsRuns = action == qstopen::Loop;
    if (HasItems() && (action == qstopen::Series || action == qstopen::BySubset || action == qstopen::Loop))
        return ActivatePoll(SeriesRequest());
    BaseApp->UserInfo(text::NothingToPoll);
    return false;
}

int QstSetDocument::SeriesRequest() const
{
    return Behaviors.OpenAction == qstopen::Loop ? pollrequest::Loop : pollrequest::Series;
}

// Either sign of a loop, the flag from `StartByItself` or the request in `SeqInfo`, outranks the
// stored keep mode.
int QstSetDocument::GetDataHandling()
{
    return AddsRuns || SeqInfo.PollRequest == pollrequest::Loop ? int(DataExists::AddRun) : Behaviors.PollDataKeepMode;
}

// The behaviours are checked only when the question files are in order; otherwise the first code
// is returned.
int QstSetDocument::VerifyFiles()
{
    if (IsTurboSet())
        return filecode::Done;
    const int code = VerifyQuestionFiles();
    return code == filecode::Done ? Verify({{GetBehPath(), BehaviorsOnDisk.Reader()}}) : code;
}

void QstSetDocument::SaveCurrentFileInfo()
{
    SaveFileInfo(SeqInfo.LastPolledId);
}

// The general defaults come first because the settings of the set overwrite parts of them. The
// kind is written twice, to the question and to its scale, and both must agree.
void QstSetDocument::InitQuestionDefaults(tWQUESTION0x01_tag& question, int kind) const
{
    defaultQuestion0x01(question, -1);
    tWCHOICE0x04_tag& choice = question.Choice;
    question.Kind = choice.Kind = int16_t(kind);
    choice.ZeroKey = Behaviors.NewZeroKey;
    // Replaces the zero key set just above: a lowest key of 0 switches it on, any other lowest key
    // switches it off.
    if (kind == pollkind::MaximumKey) {
        choice.ZeroKey = Behaviors.NewMaxKeyLowest == 0;
        choice.HighestKey = Behaviors.NewMaxKeyHighest;
    }
    choice.AbstainMode = Behaviors.NewAbstainMode;
    // The flags are stored in another order than the switches: flag 0 sets switch 1, and flag 2
    // sets switch 0.
    for (size_t i = 0; i < std::size(QstSwitchOfNewFlag); ++i)
        choice.DisplaySwitches[QstSwitchOfNewFlag[i]] = Behaviors.NewChoiceFlags[i];
    if (kind == pollkind::LabelChoices && Behaviors.NewKeyColourSwitch) {
        choice.UseColour = Behaviors.NewKeyColourSwitch;
        choice.Colour = Behaviors.NewKeyColour;
    }
    if (Behaviors.NewBandSwitch) {
        choice.BandCount = Behaviors.NewBandOn;
        for (size_t band = 0; band < 3; ++band)
            choice.BandLimits[band] = Behaviors.NewBandLimits[band];
    }
}

// The id matters only to the two editors. Null when its question cannot be loaded; a turbo set
// opens the editor for label choices whatever kind is stored.
ztbseview* QstSetDocument::OpenViewById(uint32_t viewId, int id)
{
    if (viewId != viewid::QuestionEditor && viewId != viewid::GraphLabelEditor)
        return OpenView(viewId);
    tWQUESTION0x01_tag question;
    if (!LoadQuestion(id, question))
        return nullptr;
    return OpenEditor(viewId, id, IsTurboSet() ? pollkind::LabelChoices : question.Kind, question.Order);
}

TView* QstSetDocument::MakeView(uint32_t viewId)
{
    return MakeQstView(*this, viewId);
}

bool QstSetDocument::OpenQuestionEditor(int id, int kind, int place, Side side)
{
    if (OpenEditor(viewid::QuestionEditor, id, kind, place, side))
        return true;
    BaseApp->SysError(text::NoEditor);
    return false;
}

bool QstSetDocument::OpenLabelEditor(int id, int kind, int place, Side side)
{
    return OpenEditor(viewid::GraphLabelEditor, id, kind, place, side) != nullptr;
}

bool QstSetDocument::NewQuestion(TWindow* parent, int place, Side side)
{
    int16_t kind = pollkind::LabelChoices;
    return RunQuestionSelector(parent, kind) && OpenQuestionEditor(-1, kind, place, side);
}

bool QstSetDocument::EditNewTurboQuestion()
{
    // The old mode must be saved before the next line overwrites it.
    SeqInfo.PrevViewMode = SeqInfo.ViewMode;
    SeqInfo.ViewMode = viewmode::Editor;
    SeqInfo.ReturnMode = viewmode::Polling;
    SeqInfo.PollRequest = pollrequest::Single;
    return OpenQuestionEditor(-1, pollkind::LabelChoices, -1);
}

bool QstSetDocument::ExportData(TWindow* parent, std::string_view name, ExportFormat format)
{
    tWEXPSETTINGS_tag settings;
    // The order matters: `settings` is filled by the dialog, and a cancelled dialog ends the chain
    // before anything is exported.
    return CheckSetManager() &&
           GetExpSettings(parent, settings, format, ExportTool::Question, NameOfDataSet(GetDataSet())) &&
           ExportQuestions(*this, name, settings);
}

#include "info/pollscreens/poll_selection_manager.h"

#include <algorithm>

namespace {

bool IsOpen(const VoteScreen& screen)
{
    return screen.IsRunnable() && screen.Run <= 0;
}

} // namespace

void PollSelectionManager::RequestSeries()
{
    Request(true, false, All, All);
}

void PollSelectionManager::RequestLoop()
{
    Request(true, true, All, All);
}

void PollSelectionManager::RequestVote(int itemId, int criterionId)
{
    Request(false, false, itemId, criterionId);
}

void PollSelectionManager::Request(bool series, bool loop, int itemId, int criterionId)
{
    Series = series;
    Loop = loop;
    Fill = false;
    RequestedItem = itemId;
    RequestedCriterion = criterionId;
    Reset();
}

void PollSelectionManager::RequestFill()
{
    Fill = true;
    if (Screens.empty()) // nothing was requested before
        BuildPollingArray();
    SetRunNumbers();
    Cursor = -1;
    SavedCursor.reset();
}

void PollSelectionManager::Reset()
{
    BuildPollingArray();
    SetRunNumbers();
    Cursor = -1;
    SavedCursor.reset();
}

void PollSelectionManager::BuildPollingArray()
{
    Screens.clear();
    BySubset = false;
    FillPollingArray();
    Cursor = std::min(Cursor, int(Screens.size()));
}

void PollSelectionManager::SetRunNumbers()
{
    for (VoteScreen& screen : Screens)
        screen.Run = 0;
    LoadRunNumbers();
}

const VoteScreen* PollSelectionManager::NextRunScreen()
{
    const VoteScreen* next = PeekNext();
    if (!next && Loop) {
        Cursor = -1;
        next = PeekNext();
    }
    Cursor = int(next ? next - Screens.data() : std::ssize(Screens));
    return next;
}

const VoteScreen* PollSelectionManager::PrevRunScreen()
{
    do
        Cursor = std::max(Cursor - 1, -1);
    while (Cursor >= 0 && !Screens[size_t(Cursor)].IsRunnable());
    return CurrScreen();
}

const VoteScreen* PollSelectionManager::LastRunScreen()
{
    Cursor = int(Screens.size());
    return PrevRunScreen();
}

const VoteScreen* PollSelectionManager::CurrScreen() const
{
    return Cursor >= 0 && Cursor < int(Screens.size()) ? &Screens[size_t(Cursor)] : nullptr;
}

bool PollSelectionManager::HasPrevRunScreen() const
{
    return std::ranges::any_of(AllScreens().first(size_t(std::max(Cursor, 0))), &VoteScreen::IsRunnable);
}

bool PollSelectionManager::LoadQstScreen(int questionId)
{
    return JumpTo(LocateScreenQuestion(questionId));
}

bool PollSelectionManager::LoadCritScreen(int itemId, int criterionId)
{
    auto found = std::ranges::find_if(Screens, [&](const VoteScreen& screen) {
        return screen.CriterionId == criterionId && (itemId == All || screen.ItemId == itemId || screen.ItemId == All);
    });
    return found != Screens.end() && JumpTo(int(found - Screens.begin()));
}

bool PollSelectionManager::JumpTo(int position)
{
    if (position < 0)
        return false;
    if (!SavedCursor)
        SavedCursor = Cursor;
    Cursor = position;
    return true;
}

void PollSelectionManager::SetSavedScreen()
{
    Cursor = std::min(SavedCursor.value_or(Cursor), int(Screens.size()));
    SavedCursor.reset();
}

bool PollSelectionManager::SeriesStarted() const
{
    return std::ranges::any_of(Screens,
                               [](const VoteScreen& screen) { return screen.IsRunnable() && screen.Run != 0; });
}

bool PollSelectionManager::ContainsHoles() const
{
    return std::ranges::any_of(ScreensAhead(), IsOpen);
}

int PollSelectionManager::RemainingPolls(int mode) const
{
    if (Loop)
        return -1;
    int polls = 0;
    for (const VoteScreen& screen : ScreensAhead())
        if (mode == AddsRuns ? screen.IsRunnable() : IsOpen(screen))
            polls += StepsOf(screen);
    return polls;
}

int PollSelectionManager::TotalPolls() const
{
    int polls = 0;
    for (const VoteScreen& screen : Screens)
        if (screen.IsRunnable())
            polls += StepsOf(screen);
    return polls;
}

int PollSelectionManager::LocateScreenQuestion(int questionId) const
{
    auto found = std::ranges::find(Screens, questionId, &VoteScreen::ItemId);
    return found == Screens.end() ? -1 : int(found - Screens.begin());
}

void PollSelectionManager::SetRunNumber(int questionId, int run)
{
    for (VoteScreen& screen : Screens)
        if (screen.ItemId == questionId)
            screen.Run = run;
}

bool PollSelectionManager::IsRequested(int itemId, int criterionId) const
{
    return Series || ((RequestedItem == All || RequestedItem == itemId) &&
                      (RequestedCriterion == All || RequestedCriterion == criterionId));
}

bool PollSelectionManager::IsWanted(const VoteScreen& screen) const
{
    return Fill ? IsOpen(screen) : screen.IsRunnable();
}

std::span<const VoteScreen> PollSelectionManager::ScreensAhead() const
{
    return AllScreens().subspan(std::min(size_t(Cursor + 1), Screens.size()));
}

const VoteScreen* PollSelectionManager::PeekNext() const
{
    for (const VoteScreen& screen : ScreensAhead())
        if (IsWanted(screen))
            return &screen;
    return nullptr;
}

bool PollSelectionManager::SetCurrentRun(int run)
{
    const VoteScreen* current = CurrScreen();
    if (!current)
        return false;
    for (VoteScreen& screen : Screens)
        if (screen.ItemId == current->ItemId && screen.CriterionId == current->CriterionId)
            screen.Run = run;
    return true;
}

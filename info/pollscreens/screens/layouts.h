#pragma once
// Where the parts of each screen lie. Painters draw there and editors put their fields there, so that lines break
// alike.

#include "platform/draw/geometry.h"

inline constexpr int ScreenFrameWidth = 5; // no part lies in it

struct PollLayout
{
    TRect Stem, Choices, Prompt;
    TRect Band, Line, Below; // the ground of the question, the line under it, and the rest
    TRect ResponseFigure, TimeFigure;
    TRect ResponseBar, TimeBar;
};

struct PairLayout : PollLayout
{
    TRect FirstLabel, FirstItem, SecondLabel, SecondItem;
};

// Names beside a sample of the chosen one.
struct PickemLayout
{
    TRect Title, List;
    TRect SampleFrame, Sample;
    TRect NoSample, Empty; // the texts in place of sample and list
};

struct ListLayout
{
    TRect Title, List;
    TRect Line, TitleGround, Rest;
};

struct TitleLayout
{
    TRect Editor, Line;
};

struct TopicEditorLayout
{
    TRect Editor, Line;
    TRect Below, Panel;
};

PollLayout LayoutPolling(const TRect& screen);
// Without an item there is no stem, band or line, and the scale's text takes their place too.
PollLayout LayoutMaxKeyPoll(const TRect& screen, bool withItem = false);
PairLayout LayoutPairCompPoll(const TRect& screen, bool withLabels = true);
PickemLayout LayoutPickem(const TRect& view);
ListLayout LayoutListPickem(const TRect& view, bool withTitle);
TitleLayout LayoutTitle(const TRect& view);
TopicEditorLayout LayoutAgnTopicEditor(const TRect& view);

// So many percent of a length.
int PercentOf(int length, double percent);

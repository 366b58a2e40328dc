#pragma once
// The editors of a criterion, one for each method: labels, a range of keys, and pair by pair.

class ListSetDocument;
class TView;

// By the document's EditInfo. Null for a method that there is none for.
TView* MakeCriterionEditor(ListSetDocument& document);

#pragma once
// How much each criterion counts in a sum over criteria.

class ListSetDocument;
class TWindow;

// Saves the weights, and whether they are in use. True for OK.
bool RunCritWeightDlg(TWindow* parent, ListSetDocument& document);

#pragma once
// Puts participants into the choices of groups by hand.

class GrpSetDocument;
class TWindow;

bool RunGrpAssignDlg(GrpSetDocument& groupSet, TWindow* parent); // true when any membership was stored

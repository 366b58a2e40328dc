#pragma once
// Renames and deletes the tool files of the open meeting, with all that refers to them.

class MtgDocManager;
class TWindow;

bool RunFileManage(TWindow* parent, MtgDocManager& manager); // asks for access level 2 itself

#pragma once
// Tells where the program is working: drive, user, meeting, and what the active view shows.

class MtgDocManager;
class TWindow;

void RunWhereAmI(TWindow* parent, MtgDocManager& manager);

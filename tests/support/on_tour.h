#pragma once
// Lays over a fixture of the whole program: its meeting is the master meeting TOUR.

#include "tests/info/meetings/sheet_visit.h"

template <class Fixture>
class OnTour : public Fixture
{
protected:
    OnTour()
    {
        this->Folder = Root + "ANNA\\TOUR.CON\\";
        host::CreateFolder(Root + "MANAGER\\NEWMST.CON\\NEWSUB");
    }

    // In the sheet "Users and meetings".
    void Manage(std::function<void(Visit)> deed)
    {
        VisitNextSheet(deed);
        this->Manager().DoUserDlg();
        this->Settle();
    }
};

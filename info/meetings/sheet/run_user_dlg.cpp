#include "info/meetings/sheet/run_user_dlg.h"

void RunUserDlg(TWindow* parent, MtgDocManager& manager, UserDlgMode mode)
{
    // PENDING(meetings)
}

/*
 * Gives the bar label editor its menus, its caption and an LstCriteria, through which it works on
 * the list's criteria.
 */
#include "app/list/views/editors/lst_label_view.h"

#include "app/list/views/lst_criteria.h"

namespace menu {
constexpr uint32_t Labels = 143, LabelsPopup = 145;
}
namespace text {
constexpr uint32_t Caption = 18941;
}

LstEdtLabelView::LstEdtLabelView(ListSetDocument& document)
    : LstViewOf(document, std::make_unique<LstCriteria>(document))
{
    SetMenus(menu::Labels, menu::Labels, menu::LabelsPopup);
    SetCaptionTxt(text::Caption);
}

/*
 * Fits the shared bar label editor to a question set, giving it QstItems, menus and a caption.
 */
#include "app/question/views/qst_label_view.h"

#include "app/question/views/qst_items.h"

namespace menu {
constexpr uint32_t Labels = 202, LabelsPopup = 203;
}
namespace text {
constexpr uint32_t Caption = 19328;
}

QstEdtLabelView::QstEdtLabelView(QstSetDocument& document) : QstViewOf(document, std::make_unique<QstItems>(document))
{
    SetMenus(menu::Labels, menu::Labels, menu::LabelsPopup);
    SetCaptionTxt(text::Caption);
}

PollOrder QstEdtLabelView::OrderToPoll()
{
    // Cleared before the base makes its order, and for every set, not only turbo ones.
    Doc.SeqInfo.EndFlag = 0;
    return QstViewOf::OrderToPoll();
}

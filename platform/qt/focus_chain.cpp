#include "platform/qt/focus_chain.h"

#include <QWidget>

#include <vector>

namespace host {

namespace {

// The widget and what is inside it, as the Tab key reaches them.
std::vector<QWidget*> ChainOf(QWidget& widget)
{
    std::vector<QWidget*> chain;
    QWidget* at = &widget;
    do {
        if (at == &widget || widget.isAncestorOf(at))
            chain.push_back(at);
        at = at->nextInFocusChain();
    } while (at != &widget);
    return chain;
}

} // namespace

void ChainAfter(QWidget& first, QWidget& moved)
{
    QWidget* before = ChainOf(first).back();
    for (QWidget* widget : ChainOf(moved)) {
        if (widget->focusPolicy() == Qt::NoFocus || widget->focusProxy())
            continue;
        QWidget::setTabOrder(before, widget);
        before = widget;
    }
}

} // namespace host

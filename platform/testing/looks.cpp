/*
 * Checks the layout of a created dialog and returns one sentence for each fault, so an empty list
 * means that none was found. LookFaults goes once over the direct children that would show with
 * the dialog, and compares each with those before it for overlaps and for letters. Places are
 * measured in the dialog's client area, so the dialog need not be on the screen.
 */
#include "platform/testing/looks.h"

#include "platform/qt/control.h"
#include "platform/window/dialogs/dialog.h"

#include <QAbstractButton>
#include <QLabel>

#include <map>

namespace {

// What 1280 x 720 leaves at the usual size of its font, beside a panel, a frame, and the tabs and buttons of a sheet.
constexpr int ScreenChars = 150, ScreenLines = 36;

std::string NameOf(const TWindow& control)
{
    return control.Title().empty() ? "control " + std::to_string(control.Id()) : "\"" + control.Title() + "\"";
}

QRect PlaceOf(const TWindow& control, const TDialog& dialog)
{
    QWidget& widget = *host::Outer(control);
    return {widget.mapTo(host::Client(dialog), QPoint()), widget.size()};
}

bool HoldsOthers(const TWindow& control)
{
    return dynamic_cast<const TGroupBox*>(&control) || dynamic_cast<const TTabControl*>(&control);
}

bool IsCut(const QWidget& widget)
{
    // Labels with a picture are not measured. A text is laid out in the label's own rectangle,
    // wrapped if the label wraps, and may exceed it by one pixel.
    if (auto* label = qobject_cast<const QLabel*>(&widget); label && label->pixmap().isNull()) {
        int flags = label->wordWrap() ? int(Qt::TextWordWrap) : 0;
        QRect needed = label->fontMetrics().boundingRect(widget.rect(), flags, label->text().remove('&'));
        return needed.width() > widget.width() + 1 || needed.height() > widget.height() + 1;
    }
    return qobject_cast<const QAbstractButton*>(&widget) && widget.width() < widget.minimumSizeHint().width();
}

// The letter behind "&", of a control or of a field's label.
char LetterOf(const std::string& text)
{
    // "&Open" gives O. In "R&&D" the doubled sign stands for itself, so there is no letter, nor is
    // there one behind a final "&".
    size_t at = text.find('&');
    return at == text.npos || at + 1 >= text.size() || text[at + 1] == '&' ? 0 : host::UpperChar(text[at + 1]);
}

} // namespace

std::vector<std::string> LookFaults(TDialog& dialog)
{
    std::vector<std::string> faults;
    std::vector<TWindow*> shown;
    std::map<char, TWindow*> letters;
    for (TWindow* control : dialog.Children()) {
        if (!control->IsCreated() || !host::Outer(*control)->isVisibleTo(host::Outer(dialog)))
            continue;
        QRect place = PlaceOf(*control, dialog);
        if (!host::Client(dialog)->rect().contains(place))
            faults.push_back(NameOf(*control) + " lies outside");
        if (IsCut(*host::Outer(*control)))
            faults.push_back(NameOf(*control) + " is cut off");
        for (TWindow* other : shown) {
            // Group boxes and tab controls are meant to have others on them. As `shown` holds
            // earlier controls alone, a pair is reported once.
            if (!HoldsOthers(*control) && !HoldsOthers(*other) && PlaceOf(*other, dialog).intersects(place))
                faults.push_back(NameOf(*control) + " lies over " + NameOf(*other));
        }
        if (char letter = HoldsOthers(*control) ? 0 : LetterOf(control->Title())) {
            // emplace keeps the first owner, so a third control with the letter is reported
            // against the first as well.
            auto [taken, isFree] = letters.emplace(letter, control);
            if (!isFree)
                faults.push_back(NameOf(*control) + " has the letter of " + NameOf(*taken->second));
        }
        shown.push_back(control);
    }
    QWidget& outer = *host::Outer(dialog);
    QFontMetrics font = outer.fontMetrics();
    if (outer.width() > ScreenChars * font.averageCharWidth() || outer.height() > ScreenLines * font.height())
        faults.push_back("it is too large for a small screen");
    return faults;
}

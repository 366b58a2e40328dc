/*
 * Finds the colour that the desktop's palette gives to a system colour, by way of a table that is
 * searched by `Which`; the palette is read at each call, so nothing is kept over a change of
 * theme.
 */
#include "platform/draw/colors.h"

#include "platform/qt/painter.h"
#include "platform/qt/toolkit.h"

#include <QApplication>
#include <QPalette>

TColor ColorOf(SystemColor which)
{
    struct Role
    {
        SystemColor Which;
        QPalette::ColorRole Color;
        // `Active` unless the entry says otherwise: grey text is the `Text` role taken from the
        // disabled group.
        QPalette::ColorGroup Group = QPalette::Active;
    };
    static constexpr Role roles[] = {
        {SystemColor::Window, QPalette::Base},
        {SystemColor::WindowText, QPalette::Text},
        {SystemColor::GrayText, QPalette::Text, QPalette::Disabled},
        {SystemColor::Highlight, QPalette::Highlight},
        {SystemColor::HighlightText, QPalette::HighlightedText},
        {SystemColor::Face, QPalette::Window},
        {SystemColor::FaceText, QPalette::WindowText},
        {SystemColor::Light, QPalette::Light},
        {SystemColor::Shadow, QPalette::Dark},
        {SystemColor::DarkShadow, QPalette::Shadow},
        {SystemColor::Workspace, QPalette::Dark},
    };
    const QPalette palette = Toolkit().palette();
    for (const Role& role : roles)
        if (role.Which == which)
            return FromQt(palette.color(role.Group, role.Color));
    return TColor::Black;
}

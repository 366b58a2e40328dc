#pragma once
// Keys and mouse of the toolkit, told as the system's events.

#include "platform/window/message.h"

#include <QKeyEvent>
#include <QMouseEvent>
#include <QWidget>

#include <string>

class TWindow;

namespace host {

bool BeginsInput(QEvent::Type type); // a release belongs to a press that may have come before
TKeyEvent KeyOf(const QKeyEvent& event);
void KeyWentUp(const QKeyEvent& event); // told of each, so that `KeyOf` knows a held key
// What the press types, in Windows-1252. A letter, digit or sign with Ctrl is a command, not a character.
std::string CharsOf(const QKeyEvent& event);
// The message's number; fills `mouse`, whose place is told in the window's client.
uint32_t MouseOf(const QEvent& event, const QWidget& widget, const TWindow& window, TMouseEvent& mouse);

} // namespace host

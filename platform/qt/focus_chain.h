#pragma once

class QWidget;

namespace host {

// Lets the Tab key reach `moved`, with all inside it, right after `first` and what is inside that.
void ChainAfter(QWidget& first, QWidget& moved);

} // namespace host

#pragma once

// A meeting's show modes may allow only one window, tool, design file or editor at a time.

class MtgDocManager;

void TellBrokenSingleMode(const MtgDocManager& manager); // when more is open than they allow

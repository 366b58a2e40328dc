#pragma once
// The printer that a program prints on, with its page set-up.

#include <string>

struct TPrinter
{
    TPrinter(); // the desktop's default printer

    std::string Device; // empty when the machine has none
    // In thousandths of an inch.
    int Left = 0, Top = 0, Right = 0, Bottom = 0;
};

std::string DefaultPrinter();

#include "platform/print/printer.h"

#include "platform/qt/text.h"
#include "platform/qt/toolkit.h"

#include <QPrinterInfo>

std::string DefaultPrinter()
{
    Toolkit();
    return FromQt(QPrinterInfo::defaultPrinterName());
}

TPrinter::TPrinter() : Device(DefaultPrinter()) {}

// ztcvt32 -convert=mtg -src=FOLDER [-dst=FOLDER] [-backup=FOLDER] [-log=FILE] [-verbose=0..2] [-error=0..2]
// Brings files of earlier releases up to date. Opens no window.

#include "platform/host/process.h"
#include "upconvert/zt_convert.h"

#include <iostream>

int main(int argc, char** argv)
{
    return ZTConvert(std::cin, std::cout).Run(host::Arguments(argc, argv)) ? 0 : 1;
}

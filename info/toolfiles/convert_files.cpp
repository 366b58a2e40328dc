#include "info/toolfiles/convert_files.h"

// PENDING(ground)
bool ConvertMtgFiles(TWindow*, MtgDocManager&, std::string_view, int)
{
    return false;
}
bool ConvertMtg(TWindow*, std::string_view)
{
    return false;
}
bool ConvertOverall(TWindow*)
{
    return false;
}
bool ConvertFile(std::string_view)
{
    return false;
}

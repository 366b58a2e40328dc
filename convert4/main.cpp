#include "convert4/window/conversion_app.h"

int main(int argc, char** argv)
{
    TApplication::SetArguments(argc, argv);
    if (TZt4to5App::IsInstalled())
        return TZt4to5App().Run();
    MessageBox(nullptr, "Zentara is not completely installed. Please install it again.", "Zentara", BoxButtons::Ok,
               BoxIcon::Error);
    return 1;
}

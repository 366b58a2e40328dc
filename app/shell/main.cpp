#include "app/shell/zentara_app.h"

#include <exception>

int main(int argc, char** argv)
{
    TApplication::SetArguments(argc, argv);
    std::optional<ProgramModules> modules = LoadModules();
    if (!modules)
        return 1;
    try {
        ZentaraApp application(*modules);
        return application.Run();
    } catch (const std::exception& fault) {
        MessageBox(nullptr, fault.what(), "Zentara guide", BoxButtons::Ok, BoxIcon::Error);
        return 1;
    }
}

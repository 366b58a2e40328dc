#include "app/shell/modules.h"

#include "core/app/format_text.h"
#include "platform/window/dialogs/dialog.h"

namespace {

constexpr uint32_t otherProduct = 14018, newer = 14004, older = 14005, missing = 14017;
constexpr const char* resourceModules[] = {"Peltra32", "Peltrb32"};

std::string Written(TVersion version)
{
    return std::to_string(version.High >> 16) + "." + std::to_string(version.High & 0xFFFF);
}

void Tell(const std::string& text)
{
    MessageBox(nullptr, text, "Zentara", BoxButtons::Ok, BoxIcon::Error);
}

} // namespace

uint32_t FaultOf(const std::string& product, TVersion version, const std::string& ownProduct, TVersion ownVersion)
{
    if (product != ownProduct)
        return otherProduct;
    return version.High > ownVersion.High ? newer : version.High < ownVersion.High ? older : 0;
}

std::optional<ProgramModules> LoadModules()
{
    ProgramModules modules{TModule::Load("ztwin32"), {}};
    if (!modules.Program) {
        Tell("Zentara is not completely installed. Please install it again.");
        return std::nullopt;
    }
    for (std::string name : resourceModules) {
        TModule* module = TModule::Load(name);
        if (!module) {
            Tell(FormatText(modules.Program->Text(missing), {name}));
            return std::nullopt;
        }
        uint32_t fault = FaultOf(module->ProductName(), module->Version(), modules.Program->ProductName(),
                                 modules.Program->Version());
        if (fault) {
            std::string which = fault == otherProduct ? module->ProductName() : Written(module->Version());
            Tell(FormatText(modules.Program->Text(fault), {name, which}));
            return std::nullopt;
        }
        modules.Resources.push_back(module);
    }
    return modules;
}

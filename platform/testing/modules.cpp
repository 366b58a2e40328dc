/*
 * Finds the resource modules beside the running program and makes their dialogs one after the
 * other for a test to look at. ForEachDialog changes the font of the whole application first,
 * because dialogs are measured with it, and puts it back at the end.
 */
#include "platform/testing/modules.h"

#include "platform/qt/toolkit.h"
#include "platform/resource/contents.h"
#include "platform/window/dialogs/dialog.h"

#include <QApplication>
#include <QFont>

#include <algorithm>
#include <filesystem>

std::vector<TModule*> AllModules()
{
    std::filesystem::path folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    std::vector<TModule*> modules;
    for (auto& entry : std::filesystem::directory_iterator(folder)) {
        std::string name = entry.path().stem();
        // Shared libraries named "lib..." are no modules of resources.
        if (entry.path().extension() != ".so" || name.starts_with("lib"))
            continue;
        if (TModule* module = TModule::Load(name))
            modules.push_back(module);
    }
    // A folder is listed in no fixed order; sorting by name makes runs alike.
    std::sort(modules.begin(), modules.end(), [](TModule* a, TModule* b) { return a->Name() < b->Name(); });
    return modules;
}

void ForEachDialog(int fontPercent, const std::function<void(TModule&, TDialog&)>& look)
{
    Toolkit();
    const QFont desktop = QApplication::font();
    QFont font = desktop;
    font.setPointSizeF(desktop.pointSizeF() * fontPercent / 100);
    QApplication::setFont(font);
    for (TModule* module : AllModules()) {
        for (uint32_t id : module->Data().All(ResourceKind::Dialog)) {
            TDialog dialog(nullptr, id, module);
            // Without this style, Create leaves the dialog hidden. It is destroyed at the end of
            // the turn, so `look` must not keep it.
            dialog.SetStyle(dialog.Style() & ~WindowStyle::Visible);
            if (dialog.Create())
                look(*module, dialog);
        }
    }
    QApplication::setFont(desktop);
}

// Draws every dialog of every module, at the desktop's font size and at a large one, and a page that shows them all.

#include "platform/testing/modules.h"
#include "platform/window/dialogs/dialog.h"

#include <cstdio>
#include <filesystem>
#include <fstream>

int main(int argc, char** argv)
{
    std::filesystem::path folder = argc > 1 ? argv[1] : "dialogs";
    std::filesystem::create_directories(folder);
    std::ofstream page(folder / "index.html");
    page << "<!doctype html><meta charset=utf-8><title>Dialogs</title>"
            "<style>body{background:#667;color:#fff;font-family:sans-serif}figure{display:inline-block;margin:1em}"
            "</style>\n";
    int count = 0;
    for (int percent : {100, 150}) {
        ForEachDialog(percent, [&](TModule& module, TDialog& dialog) {
            std::string name = module.Name() + "-" + std::to_string(dialog.TemplateId());
            std::string file = name + (percent > 100 ? "-large.png" : ".png");
            dialog.Picture().SavePng((folder / file).native());
            page << "<figure><figcaption>" << name << "</figcaption><img src=\"" << file << "\"></figure>\n";
            ++count;
        });
    }
    printf("%d pictures: %s\n", count, (folder / "index.html").c_str());
}

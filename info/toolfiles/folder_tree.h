#pragma once
// The drives of the machine with their folders. What lies in a folder is read when it is first opened.

#include "platform/window/controls/controls.h"

#include <set>
#include <string>
#include <string_view>

class FolderTree : public TTreeWindow
{
public:
    enum class Drives
    {
        Built, // fixed ones and CDs
        All    // memory sticks too
    };
    FolderTree(TWindow* parent, uint32_t id, Drives drives = Drives::Built);

    void SetupWindow() override;

    // Without a backslash at the end, so "C:" for a drive; empty while nothing is chosen.
    std::string SelectedPath() const { return PathOf(GetSel()); }
    void SelectPath(std::string_view path); // as far as it leads
    void Refresh();                         // reads the drives anew; nothing is chosen then

protected:
    void Expanding(Node node) override;

private:
    std::string PathOf(Node node) const;
    void AddFolder(Node parent, const std::string& text, uint32_t picture);

    Drives Offered;
    std::set<Node> Read;
};

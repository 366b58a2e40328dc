#pragma once
// Makes tools in the open meeting from a template that has been expanded. Nothing in the meeting changes before every
// clash of names is settled.

#include "info/toolfiles/set_transfer.h"

class TemplateLoader
{
public:
    TemplateLoader(TWindow* parent, MtgDocManager& manager, const ScratchFolder& scratch);

    // Both tell what fails, and are false too when the person gives up.
    bool LoadTool(const FileSetManager& target); // an agenda brings the tools of its topics
    bool LoadTopic(const std::string& toolName); // into the current agenda

    // The set that the template is named for: of that tool, or with tool::None the one of a topic. Null without one.
    static std::unique_ptr<FileSetManager> MainSetIn(const ScratchFolder& scratch, int tool);

private:
    bool ResolveToolFiles(const std::string& agenda);
    bool Resolve(FileSetManager& set, const std::string& agenda);
    bool IsTaken(int tool, const std::string& name) const;
    bool InstallTools();

    TWindow* Parent;
    MtgDocManager& Manager;
    const ScratchFolder& Scratch;
};

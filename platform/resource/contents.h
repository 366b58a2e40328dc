#pragma once
// What a module's files hold, by number. Only where each piece stands is noted at first; a piece is read when it is
// asked for. Every `.txt` file is read but those in `help/`, and but `pictures.txt` (platform/draw/pictures.h):
//
//     product "Zentara"
//     version 5.3.0.1
//     14001 "This text has its number in front."
//     dialog ..., menu ..., keys ...

#include "platform/resource/dialog_text.h"
#include "platform/resource/module.h"

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace resource {

struct ModuleFile
{
    std::string_view Name, Text;
};

class Contents
{
public:
    explicit Contents(std::vector<ModuleFile> files);

    bool Has(ResourceKind kind, uint32_t id) const;
    std::vector<uint32_t> All(ResourceKind kind) const; // in ascending order
    std::string Text(uint32_t id) const;
    DialogText Dialog(uint32_t id) const;
    TMenu Menu(uint32_t id) const;
    TAccelerators Accelerators(uint32_t id) const;
    std::vector<std::string_view> FilesIn(std::string_view folder) const;
    std::string_view File(std::string_view name) const;
    const std::string& Product() const { return ProductName; }
    TVersion Version() const { return Release; }

    // Reads everything, and says what is wrong: "texts.txt:12: ...".
    std::vector<std::string> Check() const;

private:
    struct Block
    {
        size_t File;
        int Line;
        std::string_view Text;
    };
    using Wrong = std::vector<std::string>;

    void Enter(const Block& block);
    void EnterHead(const Block& block);
    const Block* Find(ResourceKind kind, uint32_t id) const;
    Statement Read(const Block& block, Wrong* wrong = nullptr) const;
    Faults FaultsOf(const Block& block, Wrong* wrong) const;
    void CheckOne(ResourceKind kind, const Block& block, Wrong& wrong) const;

    std::vector<ModuleFile> Files;
    std::unordered_map<uint32_t, Block> Blocks[4]; // of each kind but pictures
    std::string ProductName;
    TVersion Release;
    Wrong Misplaced; // found while noting the blocks
};

} // namespace resource

struct TModule::Impl : resource::Contents
{
    using Contents::Contents;
    std::vector<uint32_t> Pictures;
};

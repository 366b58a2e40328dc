#pragma once

// The file sets of the five tools. Each `Create…Beh` fills both records, from the meeting's look and feel and the
// tool's defaults, and writes the behaviour file only when it is missing or empty. True when the records can be used.

#include "info/workspace/files/file_set_manager.h"

#include <memory>

struct tWAGNBEHAVIORS0x01_tag;
struct tWGMDBEHAVIORS0x02_tag;
struct tWLMDBEHAVIORS0x02_tag;
struct tWMTGLOOKFEEL0x05_tag;
struct tWPADDEFS0x01_tag;
struct tWPARBEHAVIORS0x02_tag;
struct tWQMDBEHAVIORS0x01_tag;

inline constexpr std::string_view TurboSetName = "TURBOSET"; // the question set of questions made up on the spot

class QstSetManager : public FileSetManager
{
public:
    QstSetManager(std::string_view folder, std::string_view name, const FileSetOptions& options = {});
    bool IsUntitled() const override;
    bool SetUntitled(bool untitled) override;
    bool CreateDefaultSet(bool withBehaviors) override;
    bool IsTurbo() const override;
    bool CreateQstBeh(tWMTGLOOKFEEL0x05_tag& lookFeel, tWQMDBEHAVIORS0x01_tag& behaviors) const;
};

class GrpSetManager : public FileSetManager
{
public:
    GrpSetManager(std::string_view folder, std::string_view name, const FileSetOptions& options = {});
    bool IsUntitled() const override;
    bool SetUntitled(bool untitled) override;
    bool CreateDefaultSet(bool withBehaviors) override;
    bool CreateGrpBeh(tWMTGLOOKFEEL0x05_tag& lookFeel, tWGMDBEHAVIORS0x02_tag& behaviors) const;
};

class LstSetManager : public FileSetManager
{
public:
    LstSetManager(std::string_view folder, std::string_view name, const FileSetOptions& options = {});
    bool IsUntitled() const override;
    bool SetUntitled(bool untitled) override;
    bool CreateDefaultSet(bool withBehaviors) override;
    bool CreateLstBeh(tWMTGLOOKFEEL0x05_tag& lookFeel, tWLMDBEHAVIORS0x02_tag& behaviors) const;
};

class ParSetManager : public FileSetManager
{
public:
    ParSetManager(std::string_view folder, std::string_view name, const FileSetOptions& options = {});
    bool IsUntitled() const override;
    bool SetUntitled(bool untitled) override;
    bool CreateDefaultSet(bool withBehaviors) override; // anonymous, from the port table of its folder
    bool CreateDefaultParSet(const tWPADDEFS0x01_tag& keypads, bool anonymous, bool withBehaviors);
    bool CreateParBeh(tWMTGLOOKFEEL0x05_tag& lookFeel, tWPARBEHAVIORS0x02_tag& behaviors) const;
};

class AgnSetManager : public FileSetManager
{
public:
    AgnSetManager(std::string_view folder, std::string_view name, const FileSetOptions& options = {});
    bool IsUntitled() const override;
    bool SetUntitled(bool untitled) override;
    bool CreateDefaultSet(bool withBehaviors) override;
    bool CreateAgnBeh(tWMTGLOOKFEEL0x05_tag& lookFeel, tWAGNBEHAVIORS0x01_tag& behaviors) const;
};

// Of a `tool::` number, or of the path of a main file; null for what is no tool's.
std::unique_ptr<FileSetManager> MakeSetManager(int tool, std::string_view folder, std::string_view name,
                                               const FileSetOptions& options = {});
std::unique_ptr<FileSetManager> MakeSetManager(std::string_view path, const FileSetOptions& options = {});

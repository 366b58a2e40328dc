#pragma once
// One run of the up-converter: finds the files, keeps copies of them, has them converted, and tells how it went.

#include "platform/host/files/files.h"
#include "upconvert/file_kinds.h"
#include "upconvert/settings.h"

#include <iosfwd>

class ZTConvert
{
public:
    ZTConvert(std::istream& answers, std::ostream& console) : Answers(answers), Console(console) {}

    // All that the program does with its arguments. False when anything failed.
    bool Run(const std::vector<std::string>& arguments);

    void SetCvtSettings(const tCVTSETTINGS_tag& settings) { Settings = settings; }
    void OverallConversion(); // the system's folder, then all data
    void Convert();

    static std::string GetSystemDir(); // with its backslash; empty when the registry does not tell

private:
    enum class Answer
    {
        Skip,
        Abort,
        Retry
    };

    bool OpenLog();
    void ConvertNamedFiles();
    void ConvertToolFiles();
    void ConvertTree();
    void ConvertSystemClusters();
    std::vector<std::string> FindFiles(const std::string& folder, const std::string& mask, std::string_view ifNone);
    bool IsBackupFolder(const std::string& folder) const;

    void ConvertIfKnown(const std::string& path);
    void ConvertFile(const std::string& path, FileKind kind);
    Answer Attempt(const std::string& path, FileKind kind);
    std::string BackupFolderFor(const std::string& path) const;
    bool BackUp(const std::string& path, FileKind kind) const;

    void OutputMessage(Verbosity level, const std::string& text);
    Answer OutputError(const std::string& text);
    Answer ConvertStatusMessage(Outcome outcome, const std::string& path);

    std::istream& Answers;
    std::ostream& Console;
    tCVTSETTINGS_tag Settings;
    TFile Log;
    bool Failed = false, Aborted = false;
};

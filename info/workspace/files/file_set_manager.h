#pragma once

// The files that one document of a tool consists of. They share its name. What a person designs lies in the set's own
// folder; votes and statistics lie in the data folder, which is another one when a sub-meeting uses a set of its master
// meeting.

#include <string>
#include <string_view>
#include <vector>

struct FileSetOptions
{
    bool Master = false;         // a set of the master meeting, opened in one of its sub-meetings
    bool Template = false;       // has no data sets, and nothing is recorded about it
    bool Untitled = false;       // files that are made now get the mark
    std::string DataFolder = {}; // empty: the set's own
};

class FileSetManager
{
public:
    // `tool` is a `tool::` number; `name` has no extension.
    FileSetManager(int tool, std::string_view folder, std::string_view name, const FileSetOptions& options = {});
    virtual ~FileSetManager() = default;

    int GetTool() const { return Tool; }
    const std::string& GetName() const { return Name; }
    const std::string& GetFolder() const { return Folder; } // both with their backslash
    const std::string& GetDataFolder() const { return DataFolder; }
    void SetDataFolder(std::string_view folder);
    bool IsMaster() const { return Options.Master; }

    // Empty where the tool has no such file.
    std::string PathOf(int file) const; // a `toolfile::` column; of votes and statistics the current data set's
    std::string GetDefPath() const;
    std::string GetBehPath() const;
    std::string GetStemPath() const;
    std::string GetChoicePath() const;
    std::string GetNotePath() const;
    std::string GetSubsetPath() const;
    std::string GetLogicalPath() const;
    std::string GetPrnPath() const;
    std::string GetDataPath() const { return GetDataPath(DataSet); }
    std::string GetDataPath(int dataSet) const;
    std::string GetDisplayPath() const { return GetDisplayPath(DataSet); }
    std::string GetDisplayPath(int dataSet) const;
    std::string GetDefExt() const; // with the dot
    std::string GetStemExt() const;
    std::string GetChoiceExt() const;
    std::string GetDataExt() const; // ".PQ3"

    int GetDataSet() const { return DataSet; } // 0 to 15, -1 none
    void SetDataSet(int number);
    bool HasDataSet(int number) const;                   // its votes or statistics have a file
    std::vector<int> DataSets() const;                   // rising
    int HighestDataSetOf(std::string_view roster) const; // in which people of that roster have voted; -1 none
    std::string GetLastVoteDate() const;
    std::string GetVoteRosterName(int number) const; // whose votes a data set holds; "" without any

    // Masks of names: "QUIZ.?Q*" for all files of the set; "QUIZ.PQ?" and "QUIZ.SQ?" for its data.
    std::string SetMask() const;
    std::vector<std::string> DataMask() const;

    std::vector<std::string> Files() const; // those that are there, with their folders; the main file last
    std::vector<std::string> DesignFiles() const;
    std::vector<std::string> DataFiles() const;

    // The whole set, or false. Rename leaves the manager on the new name.
    bool Copy(std::string_view folder, std::string_view name, bool withData) const;
    bool Rename(std::string_view name);
    bool Delete() const;
    bool DeleteData() const; // of all data sets

    virtual bool IsUntitled() const = 0; // the mark in the main file
    virtual bool SetUntitled(bool untitled) = 0;
    virtual bool CreateDefaultSet(bool withBehaviors) = 0; // empty files where none are
    virtual bool IsTurbo() const { return false; }

protected:
    FileSetOptions Options;

private:
    struct Move
    {
        std::string From, To;
    };

    std::string DataFile(int column, int dataSet) const;
    std::vector<Move> MovesTo(const std::string& folder, std::string_view name, bool withData) const;

    int Tool;
    std::string Folder, DataFolder, Name;
    int DataSet;
};

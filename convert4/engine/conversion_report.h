#pragma once

#include <string>
#include <vector>

// What a person must know of a conversion.
struct ConversionReport
{
    std::vector<std::string> Problems; // a line each
    std::vector<std::string> Remarks;  // for the log alone
    int LeftAlone = 0;                 // exercises that were in the target already
    std::string Unread;                // the first that could not be read
    bool Unwritten = false;            // something could not be saved

    void CannotRead(const std::string& path)
    {
        Problems.push_back("Error opening source file " + path);
        if (Unread.empty())
            Unread = path;
    }
    void CannotWrite(const std::string& path)
    {
        Problems.push_back("Error saving file " + path);
        Unwritten = true;
    }
    void PassesOver(const std::string& path, size_t records)
    {
        Remarks.push_back("File " + path + ": " + std::to_string(records) +
                          " record(s) of votes were passed over, of later runs or of items that are gone.");
    }
    void PassesOver(const std::string& path) { Remarks.push_back("File " + path + " was passed over."); }
    void Renames(const std::string& roster, const std::string& name)
    {
        Remarks.push_back("File " + roster + " is called " + name +
                          " in the target, where another roster has its name.");
    }
    void IsNotReplaced(const std::string& path, const std::string& unread)
    {
        Problems.push_back("File " + path + " was not replaced, as this one cannot be read: " + unread);
    }
    void FindsAnotherSet(const std::string& votes, const std::string& set)
    {
        Problems.push_back("File " + votes + " was left out, as its votes do not fit the items of " + set);
    }
    void IsCut(const std::string& path)
    {
        Problems.push_back("File " + path + " is incomplete; its whole records were kept.");
    }
};

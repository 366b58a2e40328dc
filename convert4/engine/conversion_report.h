#pragma once

#include <string>
#include <vector>

// What a person must know of a conversion.
struct ConversionReport
{
    std::vector<std::string> Problems; // a line each
    int LeftAlone = 0;                 // exercises that were in the target already, with all their data sets
    bool Unwritten = false;            // something could not be saved

    void CannotRead(const std::string& path) { Problems.push_back("Error opening source file " + path); }
    void CannotWrite(const std::string& path)
    {
        Problems.push_back("Error saving file " + path);
        Unwritten = true;
    }
    void IsCut(const std::string& path)
    {
        Problems.push_back("File " + path + " is incomplete; its whole records were kept.");
    }
};

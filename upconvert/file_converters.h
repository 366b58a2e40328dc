#pragma once
// One converter for each kind of file that has changed. Source and destination may be the same path: the destination is
// replaced by a whole new file, or stays as it was.

#include <string_view>

enum class Outcome
{
    Converted = 1,
    NothingToConvert = 0,
    CannotRead = -1, // or another kind of file, or a damaged one
    CannotWrite = -4,
    Newer = -6,
    Current = -7,
    NoConversion = 104 // the tool has no such file to convert
};

using FileConverter = Outcome (*)(std::string_view source, std::string_view destination);

Outcome cvtAgnBehaviors(std::string_view source, std::string_view destination);
Outcome cvtQstBehaviors(std::string_view source, std::string_view destination);
Outcome cvtGrpBehaviors(std::string_view source, std::string_view destination);
Outcome cvtLmdBehaviors(std::string_view source, std::string_view destination);
Outcome cvtParBehaviors(std::string_view source, std::string_view destination);
Outcome cvtMtgBehaviors(std::string_view source, std::string_view destination);
Outcome cvtGraphLabels(std::string_view source, std::string_view destination);
Outcome cvtSubsets(std::string_view source, std::string_view destination);
Outcome cvtColorClusterSet(std::string_view source, std::string_view destination);
Outcome cvtFontClusterSet(std::string_view source, std::string_view destination);
Outcome cvtParFile(std::string_view source, std::string_view destination);
Outcome cvtChoiceRecord(std::string_view source, std::string_view destination);
Outcome cvtTemplateRecord(std::string_view source, std::string_view destination);

// Templates were once kept like an exercise, in three files. Adds those around the file of scales at `path` to the one
// file of templates beside it, and deletes them.
Outcome cvtOldTemplateToNew(std::string_view path, int tool);

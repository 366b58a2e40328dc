#pragma once
// One exercise of version 4, the files that share a name, on its way into a meeting.
// - Each file is written once and whole, the main file last: an exercise that shows in the meeting is complete, and one
//   that was broken off is converted again by the next run.
// - What is in the target stays, unless a person agreed to overwrite this very exercise. A later run adds the data sets
//   that came since.
// - When what defines the exercise cannot be read, nothing of it is written.

#include "convert4/engine/conversion_report.h"
#include "convert4/engine/data_sets.h"
#include "records/template.h"

#include <functional>
#include <set>

inline constexpr std::string_view CriteriaTemplateExt = ".DCM";

class Exercise
{
public:
    enum class Mode
    {
        Found,    // in a folder: only the files that are there
        Chosen,   // by a person: a missing style has its defaults
        Overwrite // chosen, and the target begins afresh
    };

    // Both paths are without an extension.
    Exercise(int tool, std::string source, std::string target, Mode mode, ConversionReport& report)
        : Tool(tool), SourceBase(std::move(source)), TargetBase(std::move(target)), How(mode), Report(report)
    {
    }

    void Convert();

    // Templates were exercises of a certain name. They join the one file of templates in the target's folder.
    void CvtQstTemplateFile();
    void CvtLstTemplateFile();

private:
    static constexpr int NoDataSet = -1, DataSets = 16;
    using Saver = std::function<bool(const std::string& path)>;

    std::string Source(int column, int dataSet = NoDataSet) const;
    std::string Target(int column, int dataSet = NoDataSet) const;
    bool Has(int column, int dataSet = NoDataSet) const;
    template <typename File>
    bool Load(File& file, const std::string& path);
    bool ClearTarget();
    void Write(int column, int dataSet, const Saver& save);
    void Finish(const Saver& saveMainFile);

    void CvtQstTool();
    void CvtLstTool();
    void CvtGrpTool();
    void CvtParTool();
    void CvtAgnTool();

    void CvtChoiceFile(const ZT4ChoiceFile& old);
    void CvtStemFile(const ZT4StemFile& old);
    void CvtBehaviorFile();
    void CvtGrpMethodFile(const tDGMDSET_tag& oldSet, std::vector<tWQUESTION0x01_tag> groups);
    template <typename File>
    void ForEachDataSet(int column, const std::function<void(const File&, int dataSet)>& convert);
    template <typename Set>
    void WriteDataSet(int column, int dataSet, const Set& set);
    void CvtDataSets(std::span<const Poll> polls);
    void CvtRosterNamed(const std::string& name);
    void AddToTemplates(std::span<const tWTEMPLATERECORD0x02_tag> templates);

    const int Tool;
    const std::string SourceBase, TargetBase;
    const Mode How;
    ConversionReport& Report;
    bool Defined = false;  // it has its main file here; a sub-meeting may have its master's
    bool WasThere = false; // in the target, and stays
    bool Begun = false;    // all that defines it was read
    bool Added = false;    // something was written
    bool Complete = true;  // the disk has not failed
    std::set<std::string> Rosters;
};

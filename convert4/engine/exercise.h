#pragma once
// One exercise of version 4, the files that share a name, on its way into a meeting.
// - Each file is written once and whole, the main file last: an exercise that shows in the meeting is complete, and one
//   that was broken off is converted again by the next run.
// - What is in the target stays.
// - When what defines the exercise cannot be read, nothing of it is written.

#include "convert4/engine/conversion_report.h"
#include "convert4/engine/data_sets.h"
#include "info/datafiles/tools/roster.h"
#include "info/workspace/files/item_meanings.h"
#include "records/template.h"

#include <functional>
#include <map>

inline constexpr std::string_view CriteriaTemplateExt = ".DCM";

class Exercise
{
public:
    enum class Mode
    {
        Found, // in a folder: only the files that are there
        Chosen // by a person: a missing style has its defaults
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
    void CvtGrpVotes(std::span<const tWQUESTION0x01_tag> groups);
    void CvtGrpMethodFile(const tDGMDSET_tag& oldSet, std::vector<tWQUESTION0x01_tag> groups);
    template <typename File>
    void ForEachDataSet(int column, const std::function<void(const File&, int dataSet)>& convert);
    template <typename Set>
    void WriteDataSet(int column, int dataSet, Set set);
    void CvtDataSets(std::span<const Poll> polls);
    bool FindsItsSet(const std::string& votes);
    std::string CvtRosterNamed(const std::string& name);
    bool IsTakenByOthers(const std::string& roster, const Participants& people);
    void AddToTemplates(std::span<const tWTEMPLATERECORD0x02_tag> templates);

    const int Tool;
    const std::string SourceBase, TargetBase;
    const Mode How;
    ConversionReport& Report;
    bool Defined = false;                       // it has its main file here; a sub-meeting may have its master's
    bool Complete = true;                       // the disk has not failed
    ItemMeanings Items;                         // of its master's set, where it has no texts of its own
    std::map<std::string, std::string> Rosters; // that votes name, with the names that they have here
};

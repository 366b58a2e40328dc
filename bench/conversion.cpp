// Both converters: ten times the records beside a tenth of them.

#include "bench/best_time.h"
#include "bench/limits.h"
#include "convert4/engine/convert_dos.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/questions.h"
#include "tests/convert4/dos_files.h"
#include "upconvert/file_converters.h"

#include <malloc.h>

namespace {

constexpr int Few = 1000, Many = 10 * Few, Rounds = 7;

double UpConvert(int count)
{
    const std::string folder = host::TempFolder();
    PutFiles(folder, {{"OLD.WQC", OldChoiceFile(1, count)}, {"OLD.WPM", OldRosterFile(count)}});
    return BestMilliseconds(
        [&] {
            Require(cvtChoiceRecord(folder + "\\OLD.WQC", folder + "\\NEW.WQC") == Outcome::Converted &&
                    cvtParFile(folder + "\\OLD.WPM", folder + "\\NEW.WPM") == Outcome::Converted);
        },
        Rounds);
}

double ConvertVersion4(int count)
{
    std::vector<std::string> questions, stems, choices, votes, graphs;
    for (int id = count; id > 0; --id) {
        questions.push_back(DosQuestion(id, id, id));
        stems.push_back(DosStem(id, id, "How much?"));
        choices.push_back(DosChoice(id, 1, 3, "Low\\Medium\\High"));
        votes.push_back(DosPoll(id, 0) + DosValues({1, 2, 3, 3}));
        graphs.push_back(DosPoll(id, 0) + DosStatistics(1, 1, 1, 2));
    }
    const std::string folder = host::TempFolder();
    PutFiles(folder, {{"Q.DQM", DosIndex(questions)},
                      {"Q.DQS", DosSet("STEMS", stems)},
                      {"Q.DQC", DosSet("CHOICES", choices)},
                      {"Q.VQ0", DosData("QUESTIONDATA", votes)},
                      {"Q.RQ0", DosData("DISPLAYDATA", graphs)}});
    ConvertDos engine;
    int made = count; // the exercises of all rounds lie in one folder
    return BestMilliseconds(
        [&] {
            const std::string target = folder + "\\Q" + std::to_string(++made);
            engine.SetSettings({folder + "\\Q", target, tool::Question});
            engine.CvtDostoWin();
            Require(getQuestionCount(target + ".WQM") == count && engine.Problems().empty());
        },
        Rounds);
}

void Compare(const std::string& what, double (*convert)(int))
{
    const double few = convert(Few);
    ReportRatio(what + ": 10,000 records beside 1,000", convert(Many), few, 12);
}

} // namespace

int main()
{
    // Every round pays for new memory, as a run of the program does. Left to itself the allocator keeps that of the
    // small rounds and gives back that of the large ones, which alone makes up to 60 times of ten.
    constexpr int usualThreshold = 128 * 1024;
    mallopt(M_MMAP_THRESHOLD, usualThreshold);
    mallopt(M_TRIM_THRESHOLD, usualThreshold);
    Compare("ztcvt32", UpConvert);
    Compare("Zt4to532", ConvertVersion4);
}

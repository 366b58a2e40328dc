/*
 * Turns questions, groups and criteria into template records, and loads and saves the file that
 * keeps them. The Cvt functions first work out a type from the tool and its poll kind, then pass
 * through FromChoice, which fills the record from defaults; whole questions go through
 * FromQuestion, which adds the stem and the name. Loading first makes sure that the file exists,
 * then checks the record version before it reads the records.
 */
#include "info/datafiles/tools/choice_templates.h"

#include "info/datafiles/base/record_file.h"
#include "info/datafiles/tools/choices.h"
#include "info/datafiles/tools/stems.h"

namespace {

void Mend(tWTEMPLATERECORD0x02_tag& record)
{
    record.Stem.Name.Close();
    record.Stem.Text.Close();
    record.Choice.Name.Close();
    record.Choice.KeyLabels.Close();
    record.Choice.BarLabels.Close();
    record.Prompt.Text.Close();
}

// Goes into each new record, and is what the first stored record is held against on loading.
constexpr int16_t RecordVersion = 2;

struct TemplateFile : RecordFile<tWTEMPLATEHEADER0x01_tag, tWTEMPLATERECORD0x02_tag>
{
    TemplateFile() : RecordFile({.Check = "5.00-CHTEMPLATE", .Mend = Mend}) {}
};

// The type of a template: the tool it came from, and a bit for its kind of scale.
constexpr uint8_t QuestionTool = 16, GroupTool = 32, ListTool = 64;

// Labels and correct answers give 16 + 1 = 17, a maximum key gives 18, and other kinds stay at 16.
uint8_t QuestionType(int kind)
{
    const bool labels = kind == pollkind::LabelChoices || kind == pollkind::CorrectAnswer;
    return QuestionTool + (labels ? 1 : kind == pollkind::MaximumKey ? 2 : 0);
}

// Exclusive groups give 32 + 1 = 33, overlapping groups 32 + 8 = 40, and other kinds 32.
uint8_t GroupType(int kind)
{
    return GroupTool + (kind == pollkind::ExclusiveGroups ? 1 : kind == pollkind::OverlappingGroups ? 8 : 0);
}

// Here the kind's own number is added to 64, so the type changes if the values in pollkind do.
// Kinds not named here give plain 64.
uint8_t CriterionType(int kind)
{
    const bool known =
        kind == pollkind::LabelChoices || kind == pollkind::MaximumKey || kind == pollkind::PairedComparison;
    return static_cast<uint8_t>(ListTool + (known ? kind : 0));
}

// The id and place are cleared in the caller's choice before the copy, so both sides end up with
// -1. The defaults must go in before the copies, as they overwrite the whole record.
void FromChoice(tWCHOICE0x04_tag& choice, const tWPROMPT0x01_tag& prompt, uint8_t type, tWTEMPLATERECORD0x02_tag& out)
{
    choice.Id = choice.Order = -1;
    defaultTemplateRecord0x02(out);
    out.Choice = choice;
    out.Prompt = prompt;
    out.Type = type;
}

void FromQuestion(tWQUESTION0x01_tag& question, uint8_t type, tWTEMPLATERECORD0x02_tag& out)
{
    question.Id = question.Order = -1;
    question.Stem.Id = question.Stem.Order = -1;
    // This resets all of `out`, so the stem, the name and the whole-question mark can only be set
    // after it.
    FromChoice(question.Choice, question.Prompt, type, out);
    out.Stem = question.Stem;
    out.Choice.Name = question.Name;
    out.WholeQuestion = 1;
}

} // namespace

void defaultTemplateHdr0x01(tWTEMPLATEHEADER0x01_tag& header)
{
    header = {};
    header.Version = 1;
}

void defaultTemplateRecord0x02(tWTEMPLATERECORD0x02_tag& record)
{
    record = {};
    record.Version = RecordVersion;
    defaultStem0x01(record.Stem, -1);
    defaultChoice0x04(record.Choice, record.Prompt, -1);
}

int CreateChoiceTemplateFile(std::string_view path)
{
    tWTEMPLATEHEADER0x01_tag header;
    defaultTemplateHdr0x01(header);
    // Any answer of 0 or more from CreateMissing counts as success here and becomes Done.
    const bool made =
        ZTMakeDirectory(host::FolderOf(host::FullPath(path))) && TemplateFile().CreateMissing(path, header) >= 0;
    return made ? filecode::Done : filecode::CannotWrite;
}

int LoadChoiceTemplateFile(std::string_view path, std::vector<tWTEMPLATERECORD0x02_tag>& records)
{
    // Cleared before anything can fail, so the early returns leave an empty list and not an
    // earlier one.
    records.clear();
    if (CreateChoiceTemplateFile(path) != filecode::Done)
        return _fileExists(path, false) ? filecode::CannotRead : filecode::Nothing;
    TemplateFile file;
    if (const int code = file.OpenHeader(path); code != filecode::Done)
        return code;
    // The header's version stayed the same when the records grew, so the first record tells. It follows the header.
    int16_t version = RecordVersion;
    // The version is preset to the current one. In a file without records there is nothing to
    // read, so it stays 2 and passes the check.
    file.Read(&version, sizeof version);
    if (const int code = filecode::OfVersion(version, RecordVersion); code != filecode::Done)
        return code;
    // A failed read could also leave the preset version in place and look like an empty file, so
    // the disk is asked before the records are read.
    return file.DiskFailed() ? filecode::CannotRead : file.ReadAll(records);
}

int SaveChoiceTemplateFile(std::string_view path, std::span<const tWTEMPLATERECORD0x02_tag> records)
{
    tWTEMPLATEHEADER0x01_tag header;
    defaultTemplateHdr0x01(header);
    return TemplateFile().Create(path, header, records);
}

void CvtCritTemplate(tWCHOICE0x04_tag& criterion, const tWPROMPT0x01_tag& prompt, tWTEMPLATERECORD0x02_tag& out)
{
    FromChoice(criterion, prompt, CriterionType(criterion.Kind), out);
}

void CvtQstChoiceTemplate(tWCHOICE0x04_tag& choice, const tWPROMPT0x01_tag& prompt, tWTEMPLATERECORD0x02_tag& out)
{
    FromChoice(choice, prompt, QuestionType(choice.Kind), out);
}

void CvtGrpChoiceTemplate(tWCHOICE0x04_tag& choice, const tWPROMPT0x01_tag& prompt, tWTEMPLATERECORD0x02_tag& out)
{
    FromChoice(choice, prompt, GroupType(choice.Kind), out);
}

void CvtQstTemplate(tWQUESTION0x01_tag& question, tWTEMPLATERECORD0x02_tag& out)
{
    FromQuestion(question, QuestionType(question.Choice.Kind), out);
}

void CvtGrpTemplate(tWQUESTION0x01_tag& group, tWTEMPLATERECORD0x02_tag& out)
{
    FromQuestion(group, GroupType(group.Choice.Kind), out);
}

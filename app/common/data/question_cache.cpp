/*
 * Reads and writes whole questions across the index, stem and choice files, and keeps the index
 * names in memory through RecordCache. Records pass through the virtual Mend after reading and
 * before saving, so a tool's corrections hold on both sides.
 */
#include "app/common/data/question_cache.h"

#include "core/util/files/tool_files.h"

QuestionCache::QuestionCache(CachedFile index, int tool)
    : RecordCache(std::move(index)), StemExt(ToolExtension(tool, toolfile::Stems)),
      ChoiceExt(ToolExtension(tool, toolfile::Choices))
{
}

bool QuestionCache::LoadQuestion(int id, tWQUESTION0x01_tag& question, Faults faults)
{
    defaultQuestion0x01(question, id);
    // The defaults go back as they are, without Mend and without reading a file.
    if (id == -1)
        return true;
    const int code = loadQuestion(Path(), StemExt, ChoiceExt, ById, question);
    // Mend runs even after a failed read, so it must cope with a question that holds little more
    // than defaults.
    Mend(question);
    return faults == Faults::Told ? Checked(code) : code == filecode::Done;
}

bool QuestionCache::LoadAllQuestions(QstRecordContainer& questions)
{
    questions.RemoveAll();
    const int code = getAllQuestions(Path(), StemExt, ChoiceExt, questions);
    for (tWQUESTION0x01_tag& question : questions)
        Mend(question);
    return Checked(code);
}

bool QuestionCache::SaveQuestion(tWQUESTION0x01_tag& question, Side side, KeepPlace keep)
{
    Mend(question);
    // The kind is copied after Mend, which may have changed the scale; the index and the scale
    // would otherwise disagree.
    question.Kind = question.Choice.Kind;
    return Put(question, side, keep,
               [&](KeepPlace how) { return saveQuestion(Path(), StemExt, ChoiceExt, question, Change::Save, how); });
}

bool QuestionCache::DeleteQuestion(int id)
{
    tWQUESTION0x01_tag question;
    // The test for ids below 1 is needed because LoadQuestion answers true for -1, and defaults
    // would then be passed on for deletion. The question is loaded whole since saveQuestion works
    // on all three files.
    if (id < 1 || !LoadQuestion(id, question))
        return false;
    const int code = saveQuestion(Path(), StemExt, ChoiceExt, question, Change::Delete, KeepPlace::No);
    Forget(); // the index goes first, so it may have changed although the rest failed
    return Reloaded(code);
}

bool QuestionCache::LoadName(tWPICKEMNAME_tag& name)
{
    const bool loaded = Checked(loadQmdName(Path(), name, ById));
    Mend(name);
    return loaded;
}

int QuestionCache::Read(const std::string& path, std::vector<tWPICKEMNAME_tag>& names)
{
    const int code = loadQmdNames(path, names);
    for (tWPICKEMNAME_tag& name : names)
        Mend(name);
    return code;
}

int QuestionCache::WritePlaces(const std::string& path, std::span<const tWPICKEMNAME_tag> names)
{
    // The caller's names are const, so the corrections go into a copy and the caller does not see
    // them.
    std::vector<tWPICKEMNAME_tag> mended(names.begin(), names.end());
    for (tWPICKEMNAME_tag& name : mended)
        Mend(name);
    return saveQmdNames(path, mended);
}

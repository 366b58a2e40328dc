#pragma once
// The questions of a question set or of a group set: their names in memory, whole questions from their three files.

#include "app/common/data/record_cache.h"
#include "info/datafiles/tools/questions.h"

class QuestionCache : public RecordCache<tWPICKEMNAME_tag>
{
public:
    QuestionCache(CachedFile index, int tool); // the tool's number tells the extensions of the other two files

    enum class Faults
    {
        Told,
        Silent
    };
    bool LoadQuestion(int id, tWQUESTION0x01_tag& question, Faults faults = Faults::Told); // id -1: the defaults
    bool LoadAllQuestions(QstRecordContainer& questions);
    bool SaveQuestion(tWQUESTION0x01_tag& question, Side side, KeepPlace keep);
    bool DeleteQuestion(int id);

    bool LoadName(tWPICKEMNAME_tag& name); // by its id
    bool SaveName(const tWPICKEMNAME_tag& name) { return SavePlaces({&name, 1}); }

protected:
    // What a tool puts right in everything that is read or written.
    virtual void Mend(tWPICKEMNAME_tag& name) const {}
    virtual void Mend(tWQUESTION0x01_tag& question) const {}

    int Read(const std::string& path, std::vector<tWPICKEMNAME_tag>& names) override;
    int WritePlaces(const std::string& path, std::span<const tWPICKEMNAME_tag> names) override;

private:
    std::string_view StemExt, ChoiceExt;
};

#pragma once
// One element that a report goes through: a question, a group, a list item rated on a criterion, a participant and so
// on. It carries a copy of the small record that names the element. Print settings store it as it is.

#include "records/names.h"
#include "records/roster.h"
#include "records/settings.h"
#include "records/stem.h"

#include <initializer_list>

class [[gnu::packed]] RotationDesc
{
public:
    void SetName(const tWNAME_tag& name);
    void SetPickemName(const tWPICKEMNAME_tag& entry);
    void SetGrpSubGroup(const tWPICKEMNAME_tag& group, int subGroup); // 0: the whole group
    void SetStem(const tWSTEMPREFIX_tag& item);
    void SetStemCriteria(const tWSTEMPREFIX_tag& item, const tWPICKEMNAME_tag& criterion);
    void SetSubsetName(const tWSUBSETNAME0x02_tag& subset);
    void SetParticipant(const tWPARTICIPANT0x02_tag& participant);
    void SetQstData(const tWPICKEMNAME_tag& question, int graphId, int run);
    void SetGrpData(const tWPICKEMNAME_tag& group, int subGroup, int graphId, int run);
    void SetLstData(const tWSTEMPREFIX_tag& item, const tWPICKEMNAME_tag& criterion, int graphId, int run);

    // What the element is not answers false and leaves the argument as it was.
    bool GetName(tWNAME_tag& name) const;
    bool GetPickemName(tWPICKEMNAME_tag& entry) const;
    bool GetGrpSubGroup(tWPICKEMNAME_tag& group, int& subGroup) const;
    bool GetStem(tWSTEMPREFIX_tag& item) const;
    bool GetStemCriteria(tWSTEMPREFIX_tag& item, tWPICKEMNAME_tag& criterion) const;
    bool GetSubsetName(tWSUBSETNAME0x02_tag& subset) const;
    bool GetParticipant(tWPARTICIPANT0x02_tag& participant) const;
    bool GetQstData(tWPICKEMNAME_tag& question, int& graphId, int& run) const;
    bool GetGrpData(tWPICKEMNAME_tag& group, int& subGroup, int& graphId, int& run) const;
    bool GetLstData(tWSTEMPREFIX_tag& item, tWPICKEMNAME_tag& criterion, int& graphId, int& run) const;

    // An element without such a number answers false and -1, 0, 0, 0 or 1.
    bool GetRecId(int& id) const;
    bool GetCategory(uint32_t& subsets) const;
    bool GetSubGrpId(int& subGroup) const;
    bool GetGraphId(int& graphId) const;
    bool GetRunNumber(int& run) const;

    bool SetRecId(int id);
    bool SetCategory(uint32_t subsets);
    void SetSubGrpId(int subGroup) { Item.Order = static_cast<int16_t>(subGroup); }
    void SetGraphId(int graphId) { GraphId = static_cast<int16_t>(graphId); }
    void SetRunNumber(int run) { Run = static_cast<int16_t>(run); }

    bool IsNameContext() const { return Is({Name}); }
    bool IsPickemContext() const { return Is({Pickem, Group, StemCriteria, QstVote, GrpVote, LstVote}); }
    bool IsGroupContext() const { return Is({Group, GrpVote}); }
    bool IsStemContext() const { return Is({Stem, StemCriteria}); }
    bool IsStemCriteriaContext() const { return Is({StemCriteria, LstVote}); }
    bool IsSubsetContext() const { return Is({Subset}); }
    bool IsParticipantContext() const { return Is({Participant}); }
    bool IsQstVoteContext() const { return Is({QstVote}); }
    bool IsGrpVoteContext() const { return Is({GrpVote}); }
    bool IsLstVoteContext() const { return Is({LstVote}); }
    bool IsVoteContext() const { return Is({QstVote, GrpVote, LstVote}); }

    // By the place among its like. An element without one is never equal and never less.
    bool operator==(const RotationDesc& other) const;
    bool operator<(const RotationDesc& other) const;

private:
    enum Kind : int32_t
    {
        None,
        Name,
        Pickem,
        Group,
        Stem,
        StemCriteria,
        Subset,
        Participant,
        QstVote,
        GrpVote,
        LstVote
    };
    bool Is(std::initializer_list<Kind> kinds) const;

    template <typename T>
    bool GetRecord(bool fits, T& record) const;
    template <typename T>
    void SetRecord(Kind kind, const T& record);

    // Where the id, the subsets and the place of an element lie; NoField for what it has not.
    static constexpr int NoField = -1;
    struct Fields
    {
        int Id, Subsets, Place;
    };
    Fields GetFields() const;
    template <typename Number>
    Number ReadField(int offset, Number without) const;
    template <typename Number>
    bool WriteField(int offset, Number value);

    uint8_t Record[44] = {}; // the record that names it
    tWSTEMPREFIX_tag Item;   // the list item; a group has its subgroup's number in place of the order
    int16_t GraphId = -1;
    int16_t Run = 1;
    int32_t Context = None;
};
static_assert(sizeof(RotationDesc) == 62);

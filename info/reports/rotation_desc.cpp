/*
 * Holds one element of a report, whose kind is in Context. Setters copy a record into Record, or
 * into Item for a stem, and set the kind along with it; getters give it back only when the kind
 * fits and say so by their result. Vote elements add a graph and a run. Ids, subsets and places
 * are reached by their offset in the object, whatever the kind, and the comparisons rest on the
 * place.
 */
#include "info/reports/rotation_desc.h"

#include <algorithm>
#include <cstddef>
#include <cstring>

bool RotationDesc::Is(std::initializer_list<Kind> kinds) const
{
    return std::ranges::any_of(kinds, [this](Kind kind) { return kind == Context; });
}

template <typename T>
bool RotationDesc::GetRecord(bool fits, T& record) const
{
    static_assert(sizeof(T) <= sizeof Record);
    if (fits)
        std::memcpy(static_cast<void*>(&record), Record, sizeof record);
    return fits;
}

// Records share the same bytes, so a new one overwrites the last. Context has to change with it,
// or a getter would read the bytes as the wrong type.
template <typename T>
void RotationDesc::SetRecord(Kind kind, const T& record)
{
    static_assert(sizeof(T) <= sizeof Record);
    std::memcpy(Record, &record, sizeof record);
    Context = kind;
}

void RotationDesc::SetName(const tWNAME_tag& name)
{
    SetRecord(Name, name);
}

void RotationDesc::SetPickemName(const tWPICKEMNAME_tag& entry)
{
    SetRecord(Pickem, entry);
    SetSubGrpId(0);
    Run = 0;
}

void RotationDesc::SetGrpSubGroup(const tWPICKEMNAME_tag& group, int subGroup)
{
    SetRecord(Group, group);
    SetSubGrpId(subGroup);
}

// A stem lives in Item and leaves Record alone; its graph id starts as its order.
void RotationDesc::SetStem(const tWSTEMPREFIX_tag& item)
{
    Item = item;
    GraphId = item.Order;
    Context = Stem;
}

void RotationDesc::SetStemCriteria(const tWSTEMPREFIX_tag& item, const tWPICKEMNAME_tag& criterion)
{
    SetRecord(StemCriteria, criterion);
    Item = item;
}

void RotationDesc::SetSubsetName(const tWSUBSETNAME0x02_tag& subset)
{
    SetRecord(Subset, subset);
}

void RotationDesc::SetParticipant(const tWPARTICIPANT0x02_tag& participant)
{
    SetRecord(Participant, participant);
}

void RotationDesc::SetQstData(const tWPICKEMNAME_tag& question, int graphId, int run)
{
    SetPickemName(question);
    SetGraphId(graphId);
    SetRunNumber(run);
    // Comes last, because SetPickemName has set the kind to Pickem. The two setters below end the
    // same way.
    Context = QstVote;
}

void RotationDesc::SetGrpData(const tWPICKEMNAME_tag& group, int subGroup, int graphId, int run)
{
    SetGrpSubGroup(group, subGroup);
    SetGraphId(graphId);
    SetRunNumber(run);
    Context = GrpVote;
}

void RotationDesc::SetLstData(const tWSTEMPREFIX_tag& item, const tWPICKEMNAME_tag& criterion, int graphId, int run)
{
    SetStemCriteria(item, criterion);
    SetGraphId(graphId);
    SetRunNumber(run);
    Context = LstVote;
}

bool RotationDesc::GetName(tWNAME_tag& name) const
{
    return GetRecord(IsNameContext(), name);
}

bool RotationDesc::GetPickemName(tWPICKEMNAME_tag& entry) const
{
    return GetRecord(IsPickemContext(), entry);
}

bool RotationDesc::GetGrpSubGroup(tWPICKEMNAME_tag& group, int& subGroup) const
{
    return GetRecord(IsGroupContext(), group) && GetSubGrpId(subGroup);
}

bool RotationDesc::GetStem(tWSTEMPREFIX_tag& item) const
{
    if (IsStemContext())
        item = Item;
    return IsStemContext();
}

bool RotationDesc::GetStemCriteria(tWSTEMPREFIX_tag& item, tWPICKEMNAME_tag& criterion) const
{
    if (IsStemCriteriaContext())
        item = Item;
    return GetRecord(IsStemCriteriaContext(), criterion);
}

bool RotationDesc::GetSubsetName(tWSUBSETNAME0x02_tag& subset) const
{
    return GetRecord(IsSubsetContext(), subset);
}

bool RotationDesc::GetParticipant(tWPARTICIPANT0x02_tag& participant) const
{
    return GetRecord(IsParticipantContext(), participant);
}

bool RotationDesc::GetQstData(tWPICKEMNAME_tag& question, int& graphId, int& run) const
{
    return GetRecord(IsQstVoteContext(), question) && GetGraphId(graphId) && GetRunNumber(run);
}

bool RotationDesc::GetGrpData(tWPICKEMNAME_tag& group, int& subGroup, int& graphId, int& run) const
{
    // The vote kind is tested first, so with another kind none of the outputs is touched.
    return IsGrpVoteContext() && GetGrpSubGroup(group, subGroup) && GetGraphId(graphId) && GetRunNumber(run);
}

bool RotationDesc::GetLstData(tWSTEMPREFIX_tag& item, tWPICKEMNAME_tag& criterion, int& graphId, int& run) const
{
    return IsLstVoteContext() && GetStemCriteria(item, criterion) && GetGraphId(graphId) && GetRunNumber(run);
}

// Offsets count from the start of the object. Those of records are used as they are, so Record
// must stay the first member, while those of a stem add the offset of Item. Participants are
// placed by id; names have an id but no place.
RotationDesc::Fields RotationDesc::GetFields() const
{
    constexpr int item = offsetof(RotationDesc, Item);
    if (IsStemContext())
        return {item + int(offsetof(tWSTEMPREFIX_tag, Id)), item + int(offsetof(tWSTEMPREFIX_tag, Subsets)), item};
    if (IsPickemContext())
        return {offsetof(tWPICKEMNAME_tag, Id), offsetof(tWPICKEMNAME_tag, Subsets), offsetof(tWPICKEMNAME_tag, Order)};
    if (IsSubsetContext())
        return {offsetof(tWSUBSETNAME0x02_tag, Number), NoField, offsetof(tWSUBSETNAME0x02_tag, Order)};
    if (IsParticipantContext())
        return {offsetof(tWPARTICIPANT0x02_tag, Id), NoField, offsetof(tWPARTICIPANT0x02_tag, Id)};
    return {IsNameContext() ? int(offsetof(tWNAME_tag, Id)) : NoField, NoField, NoField};
}

// Copies bytes, so an offset needs no alignment, but Number must be as wide as the field: two
// bytes for ids and places, four for subsets.
template <typename Number>
Number RotationDesc::ReadField(int offset, Number without) const
{
    if (offset != NoField)
        std::memcpy(&without, reinterpret_cast<const char*>(this) + offset, sizeof without);
    return without;
}

template <typename Number>
bool RotationDesc::WriteField(int offset, Number value)
{
    if (offset != NoField)
        std::memcpy(reinterpret_cast<char*>(this) + offset, &value, sizeof value);
    return offset != NoField;
}

bool RotationDesc::GetRecId(int& id) const
{
    const int offset = GetFields().Id;
    id = ReadField<int16_t>(offset, -1);
    return offset != NoField;
}

bool RotationDesc::SetRecId(int id)
{
    // Names can be read by id but not given another. The id is cut to 16 bits, so 70000 would be
    // stored as 4464.
    return !IsNameContext() && WriteField(GetFields().Id, static_cast<int16_t>(id));
}

bool RotationDesc::GetCategory(uint32_t& subsets) const
{
    const int offset = GetFields().Subsets;
    subsets = ReadField<uint32_t>(offset, 0);
    return offset != NoField;
}

bool RotationDesc::SetCategory(uint32_t subsets)
{
    return WriteField(GetFields().Subsets, subsets);
}

// Unlike the record getters, this and the two below set their output even when they return false:
// 0 here, 0 for the graph id and 1 for the run.
bool RotationDesc::GetSubGrpId(int& subGroup) const
{
    // A group keeps its subgroup in the order field of Item, which is free because its own record
    // is in Record.
    subGroup = IsGroupContext() ? Item.Order : 0;
    return IsGroupContext();
}

bool RotationDesc::GetGraphId(int& graphId) const
{
    const bool known = IsStemContext() || IsVoteContext();
    graphId = known ? GraphId : 0;
    return known;
}

bool RotationDesc::GetRunNumber(int& run) const
{
    run = IsVoteContext() ? Run : 1;
    return IsVoteContext();
}

// Two elements of a report are of one kind; the left one decides which.
bool RotationDesc::operator==(const RotationDesc& other) const
{
    // Only places count: two elements with place 3 are equal whatever their ids. Without a place,
    // as for names, an element equals nothing, not even itself.
    const int offset = GetFields().Place;
    return offset != NoField && ReadField<int16_t>(offset, 0) == other.ReadField<int16_t>(offset, 0);
}

bool RotationDesc::operator<(const RotationDesc& other) const
{
    // Sorts by place, 2 before 5; an element without one is never less than another.
    const int offset = GetFields().Place;
    return offset != NoField && ReadField<int16_t>(offset, 0) < other.ReadField<int16_t>(offset, 0);
}

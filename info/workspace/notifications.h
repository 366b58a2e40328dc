#pragma once

// What documents and the manager tell views, and the ids by which a document asks for one of its views. Storing (5),
// reverting (6) and "holds changes?" (7) are the platform's; 233 and 241 the application's.

#include <cstdint>

// The item is the record's id unless said otherwise.
namespace vn {
inline constexpr uint32_t ItemSaved = 100, ItemDeleted = 105;
inline constexpr uint32_t ItemsWritten = 106; // the order of a list, or all its items
inline constexpr uint32_t CriterionSaved = 121, QuestionSaved = 141, GroupSaved = 151, TopicSaved = 161;
inline constexpr uint32_t RecordDeleted = 126;                              // a criterion, question, group or topic
inline constexpr uint32_t Behaviors = 211, LookFeel = 212, Variables = 213; // changed; sheets send 212, then 211
inline constexpr uint32_t AppActivated = 234;   // 1: the program came to the front; 0: another one did
inline constexpr uint32_t CloseEditors = 242;   // they store and close; with an item that is not 0 they stay and refuse
inline constexpr uint32_t KeypadsChanged = 247; // the port table
inline constexpr uint32_t ShowsNothingYet = 40001; // a query: the view still asks what to show
// The files are about to be read: by a report, or with an item that is not 0 by a copy or a backup, which has new
// records too. Views store what they hold, or ask. False when a person stops it.
inline constexpr uint32_t FilesAreRead = 40003;
inline constexpr uint32_t PeopleStored = 40004; // the file of a roster has been written
} // namespace vn

// A view answers the query of its own id; an editor only when the item is its record's id.
namespace viewid {
inline constexpr uint32_t ItemEditor = 111, List = 112, ListTitleEditor = 113, EndSegmentEditor = 114, EndSegment = 115;
inline constexpr uint32_t CriterionEditor = 131, Criteria = 132;
inline constexpr uint32_t QuestionEditor = 142, Questions = 143;
inline constexpr uint32_t GroupEditor = 152, Groups = 153;
inline constexpr uint32_t Agenda = 162, TopicEditor = 163, AgendaTitleEditor = 164, TopicNote = 165;
inline constexpr uint32_t Polling = 201, VoteGrid = 202;
inline constexpr uint32_t Graph = 221, GraphLabelEditor = 222, GraphText = 223;
inline constexpr uint32_t RosterGrid = 246;
} // namespace viewid

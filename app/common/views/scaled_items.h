#pragma once
// Questions, groups and criteria are the same to the views that list and edit them: each has a name, a scale, a prompt
// and votes. A tool answers these operations once, and gets names view, editors and label editor. A criterion travels
// as a question without a text, whose id, name and place are those of its scale.

#include "app/common/behaviors/scale_pages.h"
#include "info/datafiles/base/insert_place.h"
#include "info/toolfiles/templates/item_templates.h"
#include "info/workspace/documents/touched_votes.h"
#include "records/names.h"
#include "records/question.h"

class PollingDoc;
class QuestionSetDoc;
struct tWEDITVIEWINFO_tag;

struct ScaledItemTexts
{
    uint32_t EditorView, Saved; // a `viewid`, and the notification for a saved item
    uint32_t NameDialog, NameCaption, NamePrompt;
    uint32_t DefaultName;                       // followed by a number
    uint32_t SaveChanges, SaveLabels, NoLabels; // asked when an editor closes
    // When answers are taken away or moved: a question, and what is said instead where several data sets hold votes.
    uint32_t DestroyVotes, OtherDataSet, SaveIntoCopy;
    uint32_t NoEditor, NoLabelEditor, TooManyBars;
    KeyRangeTexts Keys = {};
    uint32_t NoHighestKey = 0;
};

namespace text {
inline constexpr uint32_t ReallyDeleteItem = 44006, TooManyBars = 44008, OtherDataSetHasVotes = 44015;
}

class ScaledItems
{
public:
    using Item = tWQUESTION0x01_tag;

    ScaledItems(PollingDoc& document, const ScaledItemTexts& texts) : Doc(document), Texts(texts) {}
    virtual ~ScaledItems() = default;

    PollingDoc& Doc;
    const ScaledItemTexts& Texts;

    virtual int Count() = 0;
    virtual std::vector<tWPICKEMNAME_tag> LoadNames() = 0;
    virtual bool SavePlaces(std::span<const tWPICKEMNAME_tag> names) = 0; // also of some of them
    virtual bool Load(int id, Item& item) = 0;                            // id -1: the plain defaults
    virtual void MakeNew(Item& item, int kind) = 0;
    virtual bool Save(Item& item, Side side) = 0; // keeps the place of one that exists, and tells the views
    virtual bool Delete(int id) = 0;
    bool LoadOrMake(Item& item, const tWEDITVIEWINFO_tag& target); // for an editor; with the id -1 a new one

    // Votes, wherever they lie.
    bool HasVotes(const Item& item);             // or those that share its answers
    TouchedVotes VotesMovedBy(const Item& item); // which would count for other answers, or for none, once it is saved
    std::string Tell(const TouchedVotes& votes, const Item& item); // a line for each item that shares its answers

    virtual bool RunTemplate(TWindow* parent, Item& item, TemplateAction action, bool inEditor) = 0;
    virtual bool RunBehaviors(TWindow* parent, Item& item) = 0; // of its scale; the caller saves the item
    virtual bool SaveBehaviors() = 0;                           // the document's, with its look and feel

    virtual bool ShowsKeyNumbers() const = 0;
    virtual bool ShowsCounts() const = 0;                                          // in graphs; else percentages
    virtual bool HasText(const Item& item) const = 0;                              // above its scale
    virtual bool CanBeCorrect(const Item& item) const { return false; }            // some of its answers
    virtual bool HasVotesOfKeys(const Item& item) const { return true; }           // else they are worked out
    virtual std::vector<int> WithAnswersOf(const Item& item) { return {item.Id}; } // itself, and who shares its scale
    virtual void Complete(Item& item) const {}                                     // after an editor has filled it in
    virtual void MendName(std::string& name, int kind) const {}                    // after a person has typed it

    // Before it is saved with new marks: what is correct there need not be so in those that share its answers.
    void StopSharing(Item& item);

    // With the name dialog. False: cancelled.
    bool AskName(TWindow* parent, TextField<26>& name, int kind) const;
    void ShowVoteScreen(TWindow* parent, const Item& item) const;
};

// Of a question set or a group set.
class QuestionSetItems : public ScaledItems
{
public:
    QuestionSetItems(QuestionSetDoc& document, const ScaledItemTexts& texts);

    int Count() override;
    std::vector<tWPICKEMNAME_tag> LoadNames() override;
    bool SavePlaces(std::span<const tWPICKEMNAME_tag> names) override;
    bool Load(int id, Item& item) override;
    bool Save(Item& item, Side side) override;
    bool Delete(int id) override;
    std::vector<int> WithAnswersOf(const Item& item) override;
    bool HasText(const Item& item) const override;

private:
    QuestionSetDoc& Set;
};

// Votes, or what is correct, have changed: an open graph counts anew by itself, else the document does.
void RecountGraphs(PollingDoc& document);

#pragma once

// The document of a tool: a set of files, its look and feel, and all that reports and dialogs may ask of any tool.

#include "info/workspace/documents/base_doc.h"
#include "info/workspace/files/file_set_manager.h"
#include "info/workspace/manager/document_loans.h"
#include "records/look_feel.h"

#include <string>
#include <vector>

class Builder;
class ChildProcess;
class ChoiceRecordContainer;
class DualPlotDef;
class GraphRecordContainer;
class LabelList;
class RotationDesc;
class SingleBarDef;
class TextRecordContainer;
struct AgnScnColors;
struct AgnScnFonts;
struct GraphBarScnColors;
struct GraphBarScnFonts;
struct GraphXYScnColors;
struct GraphXYScnFonts;
struct ListScnColors;
struct ListScnFonts;
struct PollScnColors;
struct PollScnFonts;
struct TColor;
struct tWAGNTOPIC0x01_tag;
struct tWBEHTEMPLATE_tag;
struct tWCHOICE0x04_tag;
struct tWDSPTITLE_tag;
struct tWGRAPHSTATS0x01_tag;
struct tWPARTICIPANT0x02_tag;
struct tWPROMPT0x01_tag;
struct tWPURGEDATA_tag;
struct tWQMDDATARECORDHEADER0x01_tag;
struct tWQUESTION0x01_tag;
struct tWSTEM0x01_tag;
struct tWSTEMPREFIX_tag;
struct tWSUBSET0x02_tag;
struct tWSUBSETNAME0x02_tag;
template <typename Record>
class RecordContainer;
template <typename Cell, typename Header>
class ItemMatrix;
using ParRecordContainer = RecordContainer<tWPARTICIPANT0x02_tag>;
using QstRecordContainer = RecordContainer<tWQUESTION0x01_tag>;
using StemRecordContainer = RecordContainer<tWSTEM0x01_tag>;
using VoteMatrix = ItemMatrix<int16_t, tWQMDDATARECORDHEADER0x01_tag>;

struct MakeTemplateOptions
{
    bool WholeAgenda = true;    // else the selected topic alone
    bool WithToolFiles = false; // those that an agenda's topics name
    bool Compress = true;       // else the files stay in the temporary folder
};

class ToolSetDoc : public zt5xbsedoc
{
public:
    using Rotations = std::vector<RotationDesc>;

    explicit ToolSetDoc(MtgDocManager& manager, TDocument* parent = nullptr);
    ~ToolSetDoc() override;

    std::unique_ptr<FileSetManager> Set; // null until CheckSetManager
    tWMTGLOOKFEEL0x05_tag LookFeel;
    bool Untitled = false;
    bool TemplateFlag = false; // see FlagTemplate
    bool NewSave = false;      // see FlagNewSave
    bool QuietDisk = false;    // CheckError leaves it to the caller to tell what cannot be read or written
    bool DropFiles = false;    // an untitled set that nobody wants: its files go when the document closes

    // Without a path an untitled set is made. Then the versions are checked, and LoadHeader, LoadLAFLocal and AfterOpen
    // called.
    bool Open(OpenMode mode, std::string_view path = {}) override;
    bool Commit(bool force = false) override;
    bool Close() override;

    int GetToolType() { return GetToolTypeId(); }
    bool MasterFile() const { return Set && Set->IsMaster(); }
    bool IsReadOnly() const; // its main file bears the mark
    void SetUntitled(bool untitled);
    // Before it opens, as for a set that lies in no meeting: it has no data sets, and nothing is recorded about it.
    void FlagTemplate(bool on = true) { TemplateFlag = on; }
    void FlagNewSave(bool on = true) { NewSave = on; } // after SetDocPath: the next Commit takes the set to that path
    std::string GetUntitledDocPath();

    // Every public operation of a tool calls it first, and does nothing when it answers false.
    bool CheckSetManager();
    virtual void ClearSetManager();
    // True for filecode::Done. With `report` the faults are told, and an older file is offered for conversion.
    bool CheckError(int code, std::string_view path, bool report = true);
    // The same for who saves votes: "nothing" is a fault too, as they were not stored.
    bool CheckVotesSaved(int code, std::string_view path);

    // Empty without a set manager.
    std::string GetDefPath() const;
    std::string GetBehPath() const;
    std::string GetStemPath() const;
    std::string GetChoicePath() const;
    std::string GetNotePath() const;
    std::string GetSubsetPath() const;
    std::string GetLogicalPath() const;
    std::string GetPrnPath() const;
    std::string GetDataPath() const; // of the current data set
    std::string GetDisplayPath() const;
    std::string GetDefExt() const;
    std::string GetStemExt() const;
    std::string GetChoiceExt() const;
    std::string GetMeetingPath() const; // the data folder, with its backslash
    std::string GetFileName() const;    // "QUIZ.WQM"

    void SaveAsCurrent();                                 // the tool's current and last-used file in the meeting's ini
    void SaveFileInfo(int item = -1, int criterion = -1); // SaveAsCurrent, then these and the data set

    // With `activate` the view that answers the query, brought to the front; else, or without one, OpenViewById.
    ztbseview* FindView(uint32_t viewId, int id = 0, bool activate = true);

    tWSUBSET0x02_tag& InitSubsets();                // loaded on first use; Commit saves them
    tWSUBSET0x02_tag* FindSubsets();                // null when there is no subset
    std::string GetCurrentSubsetString(int subset); // 1 to 16; empty without one

    std::string NameOfVoters(int dataSet) const; // their roster; empty without votes
    std::string NameOfDataSet(int number) const; // "Data set 2 (Staff)"
    bool FoundDataSet();                         // the current data set has a file
    bool AllowPoll();                            // tells its refusals
    DocLoan GetCurParDoc();
    void PurgeData(const tWPURGEDATA_tag& what);

    bool BehTemplate(TWindow* parent, std::string& path, tWBEHTEMPLATE_tag& request);
    bool CritEditTemplate(TWindow* parent, tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt);

    // The fonts and colours of a screen, and the two tables that they count in. Without `color` in black and white.
    bool GetPollScnFontColors(PollScnFonts& fonts, PollScnColors& colors, const tWFONTDESC_tag*& fontTable,
                              const TColor*& colorTable, bool color = true) const;
    bool GetGraphScnFontColors(GraphBarScnFonts& fonts, GraphBarScnColors& colors, const tWFONTDESC_tag*& fontTable,
                               const TColor*& colorTable, bool color = true) const;
    bool GetGraphScnFontColors(GraphXYScnFonts& fonts, GraphXYScnColors& colors, const tWFONTDESC_tag*& fontTable,
                               const TColor*& colorTable, bool color = true) const;
    bool GetListScnFontColors(ListScnFonts& fonts, ListScnColors& colors, const tWFONTDESC_tag*& fontTable,
                              const TColor*& colorTable, bool color = true) const;
    bool GetTopicScnFontColors(AgnScnFonts& fonts, AgnScnColors& colors, const tWFONTDESC_tag*& fontTable,
                               const TColor*& colorTable, bool color = true) const;

    // What a tool fills in: its files.
    virtual int GetToolTypeId(); // a `tool::` number; here the largest int
    // Here the one of GetToolTypeId.
    virtual std::unique_ptr<FileSetManager> CreateSetManager(std::string_view folder, std::string_view name,
                                                             const FileSetOptions& options);
    virtual bool CreateDefaultSet();
    virtual int VerifyFiles(); // a filecode
    virtual bool LoadHeader(std::string_view path) { return true; }
    virtual bool SaveHeader(std::string_view path) { return true; }
    virtual bool LoadLAFLocal(); // here: the meeting's look and feel
    virtual bool SaveLAFLocal() { return false; }
    virtual void AfterOpen() {}
    virtual void PurgeItems() {}
    virtual bool UpdateUserOnFlush(); // false for a document that was opened to be lent
    virtual void EditFileNote();
    bool CloseFileNote(); // before its files get another name or go; tells when somebody must save it first
    virtual ztbseview* OpenViewById(uint32_t viewId, int id) { return nullptr; }
    virtual bool HasItems() { return true; }

    // Templates and agendas.
    virtual bool MakeTemplate(std::string_view path, const MakeTemplateOptions& options);
    // File names with their extension.
    virtual void UpdateToolFileName(std::string_view oldName, std::string_view newName, int tool, bool inCurrentFolder)
    {
    }
    virtual bool CanLoadTemplate() { return false; }
    virtual bool GetTemplateFile(std::string& name) { return false; }
    virtual bool LoadTemplateTopic(std::string_view name, std::string_view file) { return false; }

    // The subset sheet.
    virtual void GetSubsetLabels(LabelList& labels) {}
    virtual void SetSubsetLabels(const LabelList& labels) {}

    // Reports: what they go through. Vectors and containers are filled anew.
    virtual bool CanPrint() { return false; }
    virtual bool GetBehaviorListing(std::vector<std::string>& lines) { return false; } // appends label, tab, value
    virtual std::unique_ptr<Builder> CreateBuilder(int kind);                          // a `builderkind`
    virtual bool FillParRotations(Rotations& rotations, bool onlyWithData) { return false; }
    virtual bool FillGrpRotations(Rotations& rotations, bool onlyWithData) { return false; }
    virtual bool FillQstRotations(Rotations& rotations, bool onlyWithData) { return false; }
    virtual bool FillListItemRotations(Rotations& rotations, bool onlyWithData) { return false; }
    virtual bool FillCritRotations(Rotations& rotations, bool onlyWithData) { return false; }
    virtual bool FillSubsetRotations(Rotations& rotations) { return false; }
    virtual bool FillAgnRotations(Rotations& rotations) { return false; }
    virtual bool FillGroupTexts(const Rotations& groups, TextRecordContainer& texts) { return false; }
    virtual bool FillStemTexts(const Rotations& items, TextRecordContainer& texts) { return false; }
    virtual bool SortRotationsByAverage(Rotations& rotations, int id, bool byItem) { return false; }
    virtual bool ExpandGrpRotations(Rotations& rotations) { return false; }

    // Reports: records.
    virtual bool GetParticipant(int id, tWPARTICIPANT0x02_tag& participant) { return false; }
    virtual bool GetAllParticipants(ParRecordContainer& participants) { return false; }
    virtual bool LoadItem(int groupId, tWQUESTION0x01_tag& group) { return false; }
    virtual bool LoadItemVotes(int groupId, int kind, std::vector<int16_t>& membership) { return false; }
    virtual bool GetAllItems(QstRecordContainer& groups) { return false; }
    virtual bool GetQuestionRecord(int id, tWQUESTION0x01_tag& question) { return false; }
    virtual bool LoadQstRecords(QstRecordContainer& questions) { return false; }
    virtual bool GetStemRecord(int id, tWSTEM0x01_tag& stem) { return false; }
    virtual bool GetCritRecord(int id, tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt) { return false; }
    virtual bool LoadStemRecords(StemRecordContainer& stems) { return false; }
    virtual bool LoadChoiceRecords(ChoiceRecordContainer& criteria) { return false; }
    virtual bool GetItemList(std::vector<tWSTEM0x01_tag>& items) { return false; }
    virtual bool LoadListOrder(std::vector<tWSTEMPREFIX_tag>& items) { return false; }
    virtual bool GetItemTitle(tWDSPTITLE_tag& title) { return false; }
    virtual bool AllowCriteriaWeighting() { return false; }
    virtual bool LoadSubset(int number, tWSUBSETNAME0x02_tag& subset); // by its Number, from 0
    virtual bool LoadAgendaTopic(int id, tWAGNTOPIC0x01_tag& topic, std::string& note, std::string& settings)
    {
        return false;
    }

    // Reports: votes and graphs of the current data set.
    virtual int GetDataSet() { return 0; }
    virtual bool HasPollData() { return false; } // in any data set
    virtual bool DataExists() { return false; }  // in the current one
    virtual bool LoadVoteMatrix(VoteMatrix& matrix, bool report) { return false; }
    virtual bool LoadVoteRecord(int itemId, int criterionId, int kind, std::vector<int16_t>& votes) { return false; }
    virtual bool LoadDisplayRecord(int position, tWGRAPHSTATS0x01_tag& stats) { return false; }
    virtual bool LoadStats(int itemId, int criterionId, int run, tWGRAPHSTATS0x01_tag& stats) { return false; }
    virtual bool GetAllDisplays(GraphRecordContainer& records) { return false; }
    virtual bool BuildGraphRecords(GraphRecordContainer& records) { return false; }
    virtual bool IsCurrentDualGraph() { return false; }
    virtual bool GetCurrentDualGraph(DualPlotDef& graph) { return false; }
    virtual bool GetCurrentGraph(SingleBarDef& graph) { return false; }
    virtual bool GetCurrentGraphItem(SingleBarDef& graph, tWSTEM0x01_tag& stem, tWCHOICE0x04_tag& choice,
                                     tWPROMPT0x01_tag& prompt)
    {
        return false;
    }
    virtual int GetSortOrder() { return 0; }

protected:
    bool Migrated();
    // For VerifyFiles: the first fault among those that are there. The others are made when they are needed.
    struct FileToVerify
    {
        std::string Path;
        std::function<int(const std::string&)> Read;
    };
    int Verify(std::initializer_list<FileToVerify> files);
    std::string FaultyFile;  // what VerifyFiles has found its fault in
    bool IsRecorded() const; // in the ini of the open meeting
    void SaveDataSetNumber();
    // The set now stands on the document's path. `withData`: its votes came along.
    bool MoveSet(bool withData);

private:
    std::unique_ptr<FileSetManager> SetOfPath();
    bool SaveSubsets();

    std::unique_ptr<tWSUBSET0x02_tag> Subsets;
    std::unique_ptr<ChildProcess> NoteEditor;
    bool SubsetsUsable = true; // false: their file could not be read, and must not be overwritten
};

#pragma once
// The roster: who is in the room, on which keypad, with what weight. It keeps nobody in memory. Whoever asks gets a
// copy of what the file holds now, and that copy stays good whatever happens to the file.

#include "app/common/data/behavior_file.h"
#include "app/polling/poll/polled_roster.h"
#include "info/datafiles/tools/roster.h"
#include "info/workspace/documents/polling_doc.h"

struct tCONSFILTER_tag;

class ParSetDocument : public PollingDoc, public PolledRoster
{
public:
    explicit ParSetDocument(MtgDocManager& manager);

    tWPARBEHAVIORS0x02_tag Behaviors;

    // Both tell their failures. A roster is stored with the port table as the meeting has it now.
    bool LoadRoster(tWPARSET0x02_tag& header, Participants& people);
    bool SaveRoster(tWPARSET0x02_tag header, std::span<const tWPARTICIPANT0x02_tag> people);
    Participants GetParticipants(); // nobody when the file cannot be read
    bool LoadParticipants(Participants& people) override;
    bool StoreParticipants(const Participants& people) override;

    int GetParticipantCount() { return ReadHeader().Count; }
    int CountActiveParticipants();
    bool HasActiveParticipant() { return CountActiveParticipants() > 0; }
    bool IsNamed() { return ReadHeader().Method == RosterMethod::Named; }
    bool IsActiveRoster(); // the one that polls take
    // Clears the mark of each participant whom the filter leaves out, and answers how many marks are left.
    int FilterSelection(std::span<tCONSPARSRVY_tag> selection, const tCONSFILTER_tag& filter);

    // Keypads. Only people with names can be without one.
    bool HasUnassignedActive();
    void DeactivateUnassigned();
    bool AreKeypadsAssigned() override;
    bool PurgeKeypadAddresses() override;
    bool ReplaceKeypad(TWindow* parent) override;
    void LoadKeypadSettings(tWPADDEFS0x01_tag& table) override { ReadKeypadSettings(table); }
    bool SetKeypadsFromRoster() override; // the meeting's port table then serves just these keypads
    bool SetKeypadsFromRoster(std::span<const tWPARTICIPANT0x02_tag> people);

    bool UsesWeights() const override { return Behaviors.UseWeights != 0; }
    bool LoadLAFLocal() override { return BehaviorsOnDisk.LoadLocal(); }
    bool SaveLAFLocal() override { return BehaviorsOnDisk.SaveLocal(); } // with the behaviours
    bool EditLookAndFeel(TWindow* parent);

    bool Open(OpenMode mode, std::string_view path = {}) override;
    std::string GetApplicationTitle() override;
    int GetToolTypeId() override;
    bool CreateDefaultSet() override;
    int VerifyFiles() override;
    bool LoadHeader(std::string_view path) override;
    bool SaveHeader(std::string_view path) override;
    ztbseview* OpenViewById(uint32_t viewId, int id) override;
    int GetDataHandling() override { return Behaviors.DataHandling; }
    bool DiscardData() override { return true; }
    int GetRosterCount() override;
    int GetRosterSize() override;
    bool IsConsolidatedRoster() override { return ReadHeader().Method == RosterMethod::Consolidated; }

    bool CanPrint() override { return GetParticipantCount() > 0; }
    bool GetBehaviorListing(std::vector<std::string>& lines) override;
    std::unique_ptr<Builder> CreateBuilder(int kind) override;
    bool FillParRotations(Rotations& rotations, bool onlyWithData) override;
    bool GetAllParticipants(ParRecordContainer& participants) override;

private:
    tWPARSET0x02_tag ReadHeader(); // the defaults when the file cannot be read
    bool ReadKeypadSettings(tWPADDEFS0x01_tag& table);
    bool ChangeRoster(int method, const std::function<void(tWPARTICIPANT0x02_tag&)>& change);

    BehaviorFile<tWPARBEHAVIORS0x02_tag> BehaviorsOnDisk;
};

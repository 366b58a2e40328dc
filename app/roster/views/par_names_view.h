#pragma once
// The roster as a sheet. It works on a copy of its own, which goes into the file only when it is free of faults.

#include "app/polling/tool_view.h"
#include "app/roster/data/roster_checks.h"
#include "app/roster/views/par_grid.h"
#include "info/datafiles/tools/roster.h"

class ParSetDocument;

namespace cmd {
inline constexpr uint32_t GroupWeights = 869, RosterBehaviors = 896;
}

class ParNamesVw : public ToolView
{
public:
    explicit ParNamesVw(ParSetDocument& roster);

    ParGridPane* Sheet() const { return Grid.Sheet(); }

    bool IsNamesView() const override { return true; }
    std::vector<uint32_t> GetToolBarIds() override;
    void SetupWindow() override;
    bool CanClose() override;
    bool AskSave() override;
    bool Find(TMessage& message) override;

    void EvDeactivateAndCommit() override;
    bool VnCommit(bool force) override;
    bool VnFilesAreRead(bool all) override;
    bool VnCloseEditors(bool keep) override;

protected:
    std::span<const uint32_t> DisabledCommands() const override;

private:
    // A roster that is not the active one may be for another room: activating it sets the ports.
    std::optional<RosterFault> FindFault();
    bool Validate();
    void LeadTo(const RosterFault& fault, uint32_t message);
    bool MaySave();
    bool Store();
    bool IsChanged() const;
    void ForgetChanges();
    void TakeKeypads();

    bool MakeNamed();
    bool IsNamed() const { return Header.Method == RosterMethod::Named; }
    bool VnKeypadsChanged();
    bool VnPeopleStored();
    uint32_t EvAskGuide();
    void EvSize();
    void EvSetFocus() { Grid.SetFocus(); }
    void CmCancelEdit() { Sheet()->CancelEdit(); }
    void CmSaveAndClose();
    void CmGroupWeights();
    void CeGroupWeights(TCommandEnabler& enabler);
    void CmLookAndFeel();
    void CmBehaviors();

    ParSetDocument& Roster;
    ParGridWnd Grid;
    tWPARSET0x02_tag Header;
    Participants Stored; // as the file has them
    Participants People; // as the sheet has them
    tWPADDEFS0x01_tag Keypads;
    bool Changed = false;            // beside what the grid knows of
    std::optional<bool> GroupsVoted; // asked once each time that the view comes to the front
};

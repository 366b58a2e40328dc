#pragma once
// How the tables, or the graphs, of questions or of a list are nested, with what they go through at present.

#include "info/reports/dialogs/print_base.h"

class PrintLevelsPage : public PrintBasePage
{
public:
    enum class Of
    {
        Tables,
        Graphs
    };
    PrintLevelsPage(PrintBaseDlg& sheet, Of what);

    void SetupWindow() override;
    bool SetActive(TNotify& notify) override;
    void EvCommand(uint32_t id, int code) override;

protected:
    bool CanSaveSettings() override;
    void SaveSettings() override { Settings.SetLevels(Levels); }

private:
    LevelRules Rules() const;
    void LoadSettings();
    void FillLists();
    void Fill(ZTDataList& list, RptRotationObj kind);
    void ShowLevels();
    void CmDetails();

    const bool Graphs, OfList;
    RotationLevels Levels{};
    std::vector<ZTDataCombo*> Combos;
    ZTDataList Items, Groups, Participants;
    ZTDataList* Criteria = nullptr; // of a list alone
};

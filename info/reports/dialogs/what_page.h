#pragma once
// The first page of the print set-up: what a report holds, and how it looks.

#include "info/reports/dialogs/print_base.h"

class PrintWhatPage : public PrintBasePage
{
public:
    explicit PrintWhatPage(PrintBaseDlg& sheet);

    void SetupWindow() override;
    bool Find(TMessage& message) override;

protected:
    void SaveSettings() override;

private:
    void LoadSettings();
    void ShowParts();
    void FillFiguresPerPage();
    void ShowFontNames();
    void ChooseReportFont(LOGFONT& font, uint32_t title);

    void DefaultRotations();
    void EvFiguresPerPage();
    void EvPart(TMessage& click);
    void EvCurrentGraphOnly();
    void CmDetails();
    void CmExportCsv();
    void CmTemplates();
    void CmFigureFont();
    void CmTableFont();

    ZTDataCombo TableKinds, GraphKinds, FiguresPerPage, Lines;
};

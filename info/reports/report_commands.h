#pragma once
// What people ask of reports. Each runs to its end, with all its dialogs, over the main window.

class MtgDocManager;
class TFrameWindow;
class ToolSetDoc;
struct tWDSPTITLESET0x01_tag;
struct tWGRAPHLABELS0x02_tag;

// Asks what to print, then prints it, shows it page by page, or exports it.
void PrintDocument(ToolSetDoc& document);
void PreviewDocument(ToolSetDoc& document);
// Paper, orientation and margins. The margins are kept with the document's print settings, when there is a document.
void SetUpPage(ToolSetDoc* document);

// The fixed texts of reports, kept in the data folder.
void EditPrintLabels(TFrameWindow* frame, MtgDocManager& manager);
// True when the two records were changed: the caller saves them.
bool EditGraphLabels(TFrameWindow* frame, MtgDocManager& manager, tWGRAPHLABELS0x02_tag& labels,
                     tWDSPTITLESET0x01_tag& titles);

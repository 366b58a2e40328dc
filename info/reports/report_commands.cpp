#include "info/reports/report_commands.h"

#include "info/reports/building/graph_builder.h"
#include "info/reports/building/screen_builder.h"
#include "info/reports/building/table_builder.h"

// PENDING(reports): all of this file.
Builder::Builder(ToolSetDoc& document) : Document(document) {}
Builder::~Builder() = default;
TableBuilder::TableBuilder(ToolSetDoc& document, SpreadMeasure) : Builder(document) {}
TableBuilder::~TableBuilder() = default;
ScreenBuilder::ScreenBuilder(ToolSetDoc& document) : Builder(document) {}
ScreenBuilder::~ScreenBuilder() = default;
GraphBuilder::GraphBuilder(ToolSetDoc& document) : Builder(document) {}
GraphBuilder::~GraphBuilder() = default;

void PrintDocument(ToolSetDoc&) {}
void PreviewDocument(ToolSetDoc&) {}
void SetUpPage(ToolSetDoc*) {}
void EditPrintLabels(TFrameWindow*, MtgDocManager&) {}
bool EditGraphLabels(TFrameWindow*, MtgDocManager&, tWGRAPHLABELS0x02_tag&, tWDSPTITLESET0x01_tag&)
{
    return false;
}

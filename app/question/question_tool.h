#pragma once
// All that the rest of the program needs of the question tool. Its own rooms:
//
//     data/      the document, its sequence, statistics, graph engine, export and reports: no windows
//     views/     what opens in the main window
//     dialogs/   what opens over it

class MtgDocManager;

void RegisterQuestionTool(MtgDocManager& manager);

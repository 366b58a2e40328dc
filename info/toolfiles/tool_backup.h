#pragma once
// Packs the files of the current document into an archive in a BACKUP folder, or brings one back from there.

class MtgDocManager;
class TWindow;

bool ToolBackup(TWindow* parent, MtgDocManager& manager, bool backup); // false: restore

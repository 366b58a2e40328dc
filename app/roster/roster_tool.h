/*
 * Declares the call that registers the roster tool with a manager.
 */
#pragma once

class MtgDocManager;

void RegisterRosterTool(MtgDocManager& manager);

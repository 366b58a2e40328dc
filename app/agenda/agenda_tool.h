#pragma once

// The agenda: the topics of a meeting in their order, each with the tool that it runs.

class MtgDocManager;

void RegisterAgendaTool(MtgDocManager& manager);

#pragma once

class MtgDocManager;

void RegisterTools(MtgDocManager& manager); // all that the program has

#pragma once

class MtgDocManager;

// Lists: items that the audience rates against criteria.
void RegisterListTool(MtgDocManager& manager);

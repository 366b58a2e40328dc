#pragma once
// Tables as comma-separated values. Lines end in a line feed, as those who read these files expect.

#include "info/reports/rendering/render_object.h"
#include "info/reports/rendering/table_data.h"

class CsvRenderer : public CompositeRenderer<TableComposite>
{
public:
    bool Write(std::string& text); // appends all its tables; false when it has none
};

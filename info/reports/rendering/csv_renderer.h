#pragma once
// Tables as comma-separated values. Lines end in a line feed, and nothing inside a field is escaped: those who read
// these files count on that.

#include "info/reports/rendering/render_object.h"
#include "info/reports/rendering/table_data.h"

class CsvRenderer : public CompositeRenderer<TableComposite>
{
public:
    bool Write(std::string& text); // appends all its tables; false when it has none
};

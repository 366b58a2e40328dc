#pragma once

#include <string>

// What the header of a page says about the document; each text with its label.
struct ReportHeading
{
    std::string Meeting, File, Date, DataSet;
};

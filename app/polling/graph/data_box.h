#pragma once
// The figures of a graph, in the words of the meeting.

#include "app/polling/graph/data_box_values.h"
#include "app/polling/text_panel.h"

class DataBox : public TextPanel
{
public:
    DataBox(TWindow* parent, const DataBoxValues& values, const BoxLook& look);
    void Update(const DataBoxValues& values);
};

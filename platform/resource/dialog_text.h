#pragma once
// What a dialog contains, as its resource says; the layer finds the places. A line names a kind, the control's number,
// its text and its settings:
//
//     dialog 1518 "Find a help topic"
//       edit 3583 "&Topic:" chars 8 default
//       row
//         button 3038 "&Show here"
//         button 3039 "Show in the help &window"
//       buttons close help
//
// The text of a field is its label. Labels of one column are aligned. Kinds and settings stand in tables in
// dialog_text.cpp.

#include "platform/resource/statement.h"

#include <cstdint>
#include <string>
#include <vector>

namespace resource {

struct DialogItem
{
    enum class Kind
    {
        Text,      // text [N] "..."
        Picture,   // picture N show P: the picture of number P
        Line,      // a thin line across
        Space,     // an empty line
        Button,    // button N "..."
        Check,     // check N "..."
        Radio,     // radio N "...": neighbours are one group
        Edit,      // edit N ["label"]
        Combo,     // combo N ["label"]
        List,      // list N ["label"]
        Tree,      // tree N ["label"]
        Slider,    // slider N ["label"]
        Gauge,     // gauge N ["label"]
        ScrollBar, // scrollbar N
        Tabs,      // tabs N, with a `tab "..."` for each page
        Place,     // place N ["label"]: kept for a window of the program's
        Group,     // group [N] "title": a frame around what is below
        Tab,       // tab "title"
        Row,       // row ["label"]: side by side
        Column,    // column: one below the other
        Stack,     // stack: all in the same place, of which the program shows one
        Buttons,   // buttons ok cancel help: the dialog's own, ordered as the desktop has them
    };
    Kind What = Kind::Text;
    uint32_t Id = 0;
    std::string Text = {};
    int Line = 0; // in its file

    uint32_t LabelId = 0; // label N: the number of the field's label
    int Chars = 0;        // chars N: width in average characters
    int Lines = 0;        // lines N: height in lines of text; makes an edit one of many lines
    int Limit = 0;        // limit N: how many characters can be typed
    int Low = 0;          // range LOW HIGH: of a slider, gauge or spin button
    int High = 100;
    uint32_t Spin = 0;    // spin N: the edit has arrows with this number
    uint32_t Picture = 0; // show P: a button's or picture's picture
    bool Default = false; // the button that Enter presses; any other control: has the focus first
    bool Disabled = false;
    bool Hidden = false; // keeps its place, but for the buttons of the dialog
    bool Checked = false;
    bool ThreeState = false; // mixed: a check box with a third state
    bool ReadOnly = false;
    bool Password = false;
    bool Sorted = false;
    bool Many = false;     // a list of which several can be chosen
    bool Editable = false; // a combo that takes any text
    bool Above = false;    // the label stands above the field
    bool Bold = false;
    bool Right = false; // the text stands at the right
    bool Center = false;
    bool Sunken = false; // a place with the frame of an edit
    bool Even = false;   // a row whose parts are equally wide

    std::vector<DialogItem> Items = {};

    bool IsField() const { return What >= Kind::Edit && What <= Kind::Place; }
};

struct DialogText
{
    uint32_t Id = 0;
    std::string Title = {};
    bool Sizable = false; // a person can make it larger
    bool Panel = false;   // no window of its own: lies in another
    std::vector<DialogItem> Items = {};

    const DialogItem* Find(uint32_t id) const;
};

DialogText ReadDialog(const Statement& block, const Faults& faults);
DialogItem RowOfButtons(const std::vector<uint32_t>& ids); // those that every dialog knows
DialogText ReadDialog(std::string_view text);              // of a dialog that the layer brings itself

} // namespace resource

#pragma once

#include "platform/testing/person.h"

#include <string>

// Types into an edit of the next dialog, and presses OK.
inline void AnswerWith(uint32_t edit, const std::string& typed)
{
    person::InNextDialog([=](TDialog& dialog) {
        person::Fill(dialog, edit, typed);
        person::Press(dialog, control::Ok);
    });
}

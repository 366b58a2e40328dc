// notes FILE               edits a text
// notes -help FILE [TOPIC] shows a page of help
// notes -help FILE TOPIC -popup=LEFT,TOP,RIGHT,BOTTOM
//                          shows the topic's text alone, beside that place on the screen

#include "notes/notes_program.h"

int main(int argc, char** argv)
{
    TApplication::SetArguments(argc, argv);
    Wish wish = ReadWish(TApplication::Arguments());
    if (wish.File.empty())
        return 1;
    return IsDoneElsewhere(wish) ? 0 : NotesProgram(std::move(wish)).Run();
}

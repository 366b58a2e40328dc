// Puts data of earlier releases onto drive C:, for .ci/meeting to convert.

#include "tests/convert4/dos_files.h"

int main()
{
    auto version4 = DosMeeting();
    version4.erase("QUIZ.VQA"); // an exercise opens with its last data set
    PutFiles("C:\\ZT4XDATA\\ANNA", version4);
    PutFiles("C:\\EARLIER", OldMeeting());
}

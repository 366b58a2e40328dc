#pragma once
// Fills the open meeting with a file of each tool, as they are after a day of voting. All votes follow from the rules
// below, so that tests can work out what must be shown.

#include <string>

class MtgDocManager;

struct VotedMeeting
{
    int Participants = 12, Items = 6;

    // Participants count from 0, all else from 1. -1: no vote.
    static int RegionOf(int participant) { return participant % 3 + 1; } // North, South, Overseas
    // Questions 1 to 3 are a quiz whose correct key is their number; 4 has five labels, 5 a highest key of 7, and 6 was
    // never asked. The last participant came late for question 2.
    int AnswerOf(int participant, int question) const;
    // On Importance and Effort, from 1 to 5. The second item was not rated on Importance.
    static int RatingOf(int participant, int item, int criterion);

    // Makes PEOPLE.WPM, WHO.WGM, QUIZ.WQM, IDEAS.WLM and DAY.WAM.
    void Make(MtgDocManager& manager) const;
    static std::string NameOf(int participant);
};

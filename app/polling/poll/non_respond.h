#pragma once
// Who has not voted yet: their keypads, and their names where the roster has some.

#include "app/polling/text_panel.h"

class VoteManager;

class NonRespond : public TextPanel
{
public:
    static constexpr int Most = 30;

    NonRespond(TWindow* parent, const VoteManager& votes, const BoxLook& look);
    void Refresh(); // drops those who have voted

private:
    TRect Room() const override;

    const VoteManager& Votes;
};

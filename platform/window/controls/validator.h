#pragma once
// Judges what is typed into an edit, as a whole: who types "1.5" where only 15 would do must not get 15. When an edit
// loses the focus it is judged, unless the focus goes to control 9 (Help) or 3026 (browse), or out of the program; one
// that is not valid gets the focus back. An edit that loses the focus to such a call is not judged itself.

#include <string>
#include <string_view>

class TEdit;

class TValidator
{
public:
    virtual ~TValidator() = default;
    virtual bool IsValid(std::string_view text) = 0;
    // Whether this may be typed. Edits ask for each sign alone: a number or a paste is judged as a whole.
    virtual bool IsValidInput(std::string& text, bool suppressFill) { return true; }
    virtual void Error(TEdit& edit) {} // says what is wrong
    bool Valid(std::string_view text, TEdit& edit);
};

// Takes a whole number of a range.
class TRangeValidator : public TValidator
{
public:
    TRangeValidator(int low, int high) : Low(low), High(high) {}
    bool IsValid(std::string_view text) override;
    void Error(TEdit& edit) override;

private:
    int Low, High;
};

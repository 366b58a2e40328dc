#pragma once
// Judges what is typed into an edit. When an edit loses the focus it is judged, unless the focus goes to control 9
// (Help) or 3026 (browse), or out of the program; one that is not valid gets the focus back. An edit that loses the
// focus to such a call is not judged itself.

#include <string>
#include <string_view>

class TEdit;

class TValidator
{
public:
    virtual ~TValidator() = default;
    virtual bool IsValid(std::string_view text) = 0;
    // While typing: false refuses the change; `text` may be corrected in place.
    virtual bool IsValidInput(std::string& text, bool suppressFill) { return true; }
    virtual void Error(TEdit& edit) {} // says what is wrong
    bool Valid(std::string_view text, TEdit& edit);
};

// Takes texts of these characters alone.
class TFilterValidator : public TValidator
{
public:
    explicit TFilterValidator(std::string_view allowed) : Allowed(allowed) {}
    bool IsValid(std::string_view text) override { return text.find_first_not_of(Allowed) == text.npos; }
    bool IsValidInput(std::string& text, bool) override { return IsValid(text); }

private:
    std::string Allowed;
};

// Takes a whole number of a range.
class TRangeValidator : public TValidator
{
public:
    TRangeValidator(int low, int high) : Low(low), High(high) {}
    bool IsValid(std::string_view text) override;
    bool IsValidInput(std::string& text, bool suppressFill) override;
    void Error(TEdit& edit) override;

private:
    int Low, High;
};

#pragma once
// What may stand in an edit. Each says in a message box what is wrong.

#include "platform/window/controls/controls.h"
#include "platform/window/controls/validator.h"

#include <string>

// Refuses characters. In the set a backslash stands for the character behind it.
class CRVFilterValidator : public TValidator
{
public:
    explicit CRVFilterValidator(std::string_view forbidden);
    bool IsValid(std::string_view text) override;
    bool IsValidInput(std::string& text, bool suppressFill) override;
    void Error(TEdit& edit) override;

private:
    std::string Forbidden;
};

// Refuses the names of the system's own folders, too.
class CRVNameValidator : public CRVFilterValidator
{
public:
    using CRVFilterValidator::CRVFilterValidator;
    bool IsValid(std::string_view text) override;
    void Error(TEdit& edit) override;
};

enum class Empty
{
    Refused,
    Allowed
};

class EditValidator : public CRVFilterValidator
{
public:
    EditValidator(std::string_view forbidden, int maxLength, Empty empty); // 0: any length
    bool IsValid(std::string_view text) override;
    void Error(TEdit& edit) override;

private:
    bool IsMissing(std::string_view text) const;
    size_t MaxLength;
    Empty WhenEmpty;
};

// Takes only a folder that exists.
class CRVDirValidator : public TValidator
{
public:
    explicit CRVDirValidator(Empty empty) : WhenEmpty(empty) {}
    bool IsValid(std::string_view path) override;
    void Error(TEdit& edit) override;

private:
    virtual bool Exists(std::string_view path) const;
    Empty WhenEmpty;
};

// Takes only a file that exists and holds something.
class CRVFileValidator : public CRVDirValidator
{
public:
    using CRVDirValidator::CRVDirValidator;

private:
    bool Exists(std::string_view path) const override;
};

#pragma once
// Makes what one item of a report shows, from the records of a tool's document.

class ToolSetDoc;

// What a document's CreateBuilder is asked for.
namespace builderkind {
inline constexpr int Table = 1, Graph = 2, Screen = 3;
}

class Builder
{
public:
    explicit Builder(ToolSetDoc& document);
    virtual ~Builder();

protected:
    ToolSetDoc& Document;
};

/*
 * Callers build a filter through All, Only or Except, as the constructor is private, and Takes
 * weighs the match of a name against the kind: Except takes just what Only refuses, names without
 * an extension included.
 */
#pragma once

#include <string>
#include <string_view>

// Chooses files by their extension, with masks like "P??|S??".
class FileFilter
{
public:
    static FileFilter All() { return {Kind::All, ""}; }
    static FileFilter Only(std::string_view masks) { return {Kind::Only, masks}; }
    static FileFilter Except(std::string_view masks) { return {Kind::Except, masks}; }

    bool Takes(std::string_view name) const;

private:
    enum class Kind
    {
        All,
        Only,
        Except
    };
    FileFilter(Kind kind, std::string_view masks) : How(kind), Masks(masks) {}
    bool Matches(std::string_view name) const;

    Kind How;
    std::string Masks;
};

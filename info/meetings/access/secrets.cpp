/*
 * Secrets are brought to one form, upper case and at most ten characters, before they are hashed
 * or compared. PasswordList builds on this and keeps one entry for each password, which the
 * folders that share it hold in their ini.
 */
#include "info/meetings/access/secrets.h"

#include "platform/host/secret_hash.h"
#include "platform/host/text.h"

#include <algorithm>

namespace {

// A longer one, from an ini file that was edited by hand, could never be typed.
std::string Plain(std::string_view secret)
{
    return host::Upper(secret.substr(0, MaxSecretLength));
}

} // namespace

std::string StoredSecret(std::string_view typed)
{
    return typed.empty() ? "" : host::HashSecret(Plain(typed));
}

bool IsClearSecret(std::string_view stored)
{
    return !stored.empty() && !host::IsSecretHash(stored);
}

bool SecretMatches(std::string_view stored, std::string_view typed)
{
    return host::IsSecretHash(stored) ? host::HashMatches(stored, Plain(typed)) : Plain(stored) == Plain(typed);
}

PasswordList::PasswordList(const std::vector<std::string>& stored)
{
    for (const std::string& entry : stored) {
        // Readable entries are hashed on loading; one whose hash fails stays readable, so that it
        // still counts.
        const std::string hash = IsClearSecret(entry) ? StoredSecret(entry) : "";
        if (!entry.empty())
            List.push_back(hash.empty() ? entry : hash);
    }
}

std::string PasswordList::EntryOf(std::string_view stored) const
{
    // A hash stands for itself even if it is not listed, while a readable password must match a
    // listed entry.
    return IsClearSecret(stored) ? FindTyped(stored) : std::string(stored);
}

std::string PasswordList::FindTyped(std::string_view typed) const
{
    // Hashes of the same password differ by their salt, so each entry has to be tested in turn
    // instead of being compared as text.
    const auto found = std::ranges::find_if(List, [&](const std::string& one) { return SecretMatches(one, typed); });
    return found == List.end() ? "" : *found;
}

std::string PasswordList::Add(std::string_view typed)
{
    if (const std::string known = FindTyped(typed); !known.empty())
        return known;
    const std::string entry = StoredSecret(typed);
    if (!entry.empty())
        List.push_back(entry);
    return entry;
}

void PasswordList::Remove(std::string_view stored)
{
    // The list never holds an empty entry, so an unknown readable password removes nothing.
    std::erase(List, EntryOf(stored));
}

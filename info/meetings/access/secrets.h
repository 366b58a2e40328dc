#pragma once
// Access codes and folder passwords. Letter case does not count in them, and they are stored as salted hashes. Old
// machines stored them as typed: such a one is still understood.

#include <string>
#include <string_view>
#include <vector>

inline constexpr int MaxSecretLength = 10;

std::string StoredSecret(std::string_view typed); // empty for an empty text, and when the machine cannot make a hash
bool IsClearSecret(std::string_view stored);
bool SecretMatches(std::string_view stored, std::string_view typed);

// The passwords that were set on this machine, as stored; folders that share one share its entry. What a folder's ini
// holds protects it on every machine, except for the readable ones of old machines, which count while they are listed.
class PasswordList
{
public:
    PasswordList() = default;
    explicit PasswordList(const std::vector<std::string>& stored);

    bool InForce(std::string_view stored) const { return !EntryOf(stored).empty(); }
    std::string EntryOf(std::string_view stored) const; // for what a folder's ini holds; empty when there is none
    std::string FindTyped(std::string_view typed) const;
    std::string Add(std::string_view typed); // its entry, which may be an old one; empty on failure
    void Remove(std::string_view stored);

    const std::vector<std::string>& Entries() const { return List; }

private:
    std::vector<std::string> List;
};

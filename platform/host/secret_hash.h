#pragma once
// Salted hashes of passwords, as the machine makes them for its own (yescrypt).

#include <string>
#include <string_view>

namespace host {

std::string HashSecret(std::string_view secret); // another one at each call; empty on failure
bool IsSecretHash(std::string_view text);
bool HashMatches(std::string_view hash, std::string_view secret);

} // namespace host

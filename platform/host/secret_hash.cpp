#include "platform/host/secret_hash.h"

#include <crypt.h>
#include <memory>

namespace host {

namespace {

constexpr std::string_view Method = "$y$";
constexpr size_t ShortestHash = 43; // its last field alone

std::string Crypt(std::string_view secret, const char* setting)
{
    const auto work = std::make_unique<crypt_data>();
    const char* hash = setting ? crypt_rn(std::string(secret).c_str(), setting, work.get(), sizeof(*work)) : nullptr;
    return hash ? hash : "";
}

} // namespace

std::string HashSecret(std::string_view secret)
{
    char setting[CRYPT_GENSALT_OUTPUT_SIZE];
    return Crypt(secret, crypt_gensalt_rn(Method.data(), 0, nullptr, 0, setting, sizeof(setting)));
}

bool IsSecretHash(std::string_view text)
{
    return text.starts_with(Method) && text.size() > ShortestHash;
}

bool HashMatches(std::string_view hash, std::string_view secret)
{
    return IsSecretHash(hash) && Crypt(secret, std::string(hash).c_str()) == hash;
}

} // namespace host

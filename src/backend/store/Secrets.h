#pragma once

#include <string>
#include <string_view>

namespace Orvanta::Backend {

// Returns hexadecimal digits from a cryptographic random generator.
std::string NewSecret();
constexpr size_t SecretLength = 64;  // of NewSecret

constexpr size_t MinSecretLength = 32;  // bytes, for secrets that clients and game servers generate

// Returns the hash that the database stores instead of a secret, so that nobody can sign in with what is
// stored there.
std::string HashOf(std::string_view secret);

}  // namespace Orvanta::Backend

#include "server/Secrets.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <stdexcept>

namespace Orvanta::Backend {

std::string NewSecret() {
    unsigned char bytes[32];
    if (RAND_bytes(bytes, sizeof bytes) != 1) throw std::runtime_error("there are no random numbers");
    std::string secret;
    for (const unsigned char byte : bytes) {
        secret += "0123456789abcdef"[byte >> 4];
        secret += "0123456789abcdef"[byte & 15];
    }
    return secret;
}

std::string HashOf(std::string_view secret) {
    std::string hash(32, '\0');
    auto* into = reinterpret_cast<unsigned char*>(hash.data());
    if (EVP_Digest(secret.data(), secret.size(), into, nullptr, EVP_sha256(), nullptr) != 1)
        throw std::runtime_error("SHA-256 doesn't work");
    return hash;
}

}  // namespace Orvanta::Backend

/*
 * Makes random secrets, and the hashes by which they can be found again.
 */
#include "server/Secrets.h"

#include <openssl/rand.h>

#include <stdexcept>

#include "core/Checksum.h"

namespace Orvanta::Backend {

std::string NewSecret() {
    unsigned char bytes[32];
    if (RAND_bytes(bytes, sizeof bytes) != 1) throw std::runtime_error("there are no random numbers");
    std::string secret;
    for (const unsigned char byte : bytes) {
        // Half a byte each: 0x3f becomes "3f", so 32 bytes give 64 characters.
        secret += "0123456789abcdef"[byte >> 4];
        secret += "0123456789abcdef"[byte & 15];
    }
    return secret;
}

std::string HashOf(std::string_view secret) {
    return Sha256(secret);
}

}  // namespace Orvanta::Backend

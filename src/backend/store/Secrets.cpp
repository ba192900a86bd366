/*
 * Makes random secrets as hexadecimal text and hashes secrets for the database.
 */
#include "store/Secrets.h"

#include <openssl/rand.h>

#include <stdexcept>

#include "core/Checksum.h"

namespace Orvanta::Backend {

std::string NewSecret() {
    constexpr size_t digitsPerByte = 2;
    // 64 digits take 32 random bytes.
    std::string bytes(SecretLength / digitsPerByte, '\0');
    // Without this check a failure could return a predictable secret.
    if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), int(bytes.size())) != 1)
        throw std::runtime_error("can't generate random numbers");
    return HexOf(bytes);
}

std::string HashOf(std::string_view secret) {
    return Sha256(secret);
}

}  // namespace Orvanta::Backend

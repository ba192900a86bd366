/*
 * Computes digests with OpenSSL and turns raw bytes into text. The digest functions throw if
 * OpenSSL reports a failure. Both Base64 forms share one encoder, whose padded result the URL-safe
 * form then edits.
 */
#include "core/Checksum.h"

#include <openssl/evp.h>

#include <algorithm>
#include <cstdint>
#include <stdexcept>

namespace Orvanta {

static std::string Base64(std::string_view bytes) {
    // The division must come first, as it drops the remainder: 16 bytes give 18 / 3 * 4 = 24
    // characters.
    const size_t length = (bytes.size() + 2) / 3 * 4;  // 4 characters for every 3 bytes, rounded up
    std::string text(length + 1, '\0');                // OpenSSL also writes a terminating zero
    const auto* input = reinterpret_cast<const unsigned char*>(bytes.data());
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), input, int(bytes.size()));
    text.resize(length);
    return text;
}

std::string Md5Base64(std::string_view content) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned int length = 0;
    if (!EVP_Digest(content.data(), content.size(), digest, &length, EVP_md5(), nullptr))
        throw std::runtime_error("can't compute an MD5 digest");
    return Base64({reinterpret_cast<const char*>(digest), length});
}

std::string Sha256(std::string_view content) {
    constexpr size_t digestSize = 32;
    std::string digest(digestSize, '\0');
    auto* output = reinterpret_cast<unsigned char*>(digest.data());
    if (EVP_Digest(content.data(), content.size(), output, nullptr, EVP_sha256(), nullptr) != 1)
        throw std::runtime_error("can't compute a SHA-256 digest");
    return digest;
}

std::string HexOf(std::string_view bytes) {
    constexpr char digits[] = "0123456789abcdef";
    std::string hex;
    for (const char byte : bytes) {
        // Where char is signed, bytes from 0x80 up are negative, so without the cast the index
        // would be too.
        hex += digits[uint8_t(byte) >> 4];
        hex += digits[uint8_t(byte) & 15];
    }
    return hex;
}

std::string Base64Url(std::string_view bytes) {
    std::string text = Base64(bytes);
    std::ranges::replace(text, '+', '-');
    std::ranges::replace(text, '/', '_');
    // For empty input, nothing is found, and npos + 1 wraps to 0, so the text stays empty. For 32
    // bytes, one "=" goes and 43 characters remain.
    text.resize(text.find_last_not_of('=') + 1);
    return text;
}

}  // namespace Orvanta

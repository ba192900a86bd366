#include "web/CertificateMark.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace Orvanta {

std::string MarkOf(std::string_view certificate) {
    unsigned char hash[32];
    if (EVP_Digest(certificate.data(), certificate.size(), hash, nullptr, EVP_sha256(), nullptr) != 1)
        throw std::runtime_error("SHA-256 doesn't work");
    std::string mark;
    for (int bit = 0; bit < 80; bit += 5) {  // each letter has five of them
        const int pair = hash[bit / 8] << 8 | hash[bit / 8 + 1];
        if (bit % 20 == 0 && bit > 0) mark += '-';
        mark += "ABCDEFGHIJKLMNOPQRSTUVWXYZ234567"[pair >> (11 - bit % 8) & 31];
    }
    return mark;
}

}  // namespace Orvanta

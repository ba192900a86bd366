/*
 * Cuts a hash into pieces of 5 bits for the fingerprint, and lets OpenSSL parse a certificate and
 * match it against an IP address. The two functions share no state.
 */
#include "web/CertificateFingerprint.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include "core/Checksum.h"

namespace Orvanta {

// Returns the first 80 bits of the certificate's SHA-256 hash in Base32, in groups of 4 letters.
std::string FingerprintOf(std::string_view certificate) {
    constexpr std::string_view base32 = "ABCDEFGHIJKLMNOPQRSTUVWXYZ234567";
    constexpr int bitsPerLetter = 5, letterMask = 31;
    constexpr int lettersPerGroup = 4, letterCount = 16;
    const std::string hash = Sha256(certificate);
    std::string fingerprint;
    for (int letter = 0; letter < letterCount; ++letter) {
        const int firstBit = letter * bitsPerLetter, byte = firstBit / 8;
        const int twoBytes = uint8_t(hash[byte]) << 8 | uint8_t(hash[byte + 1]);  // a letter can span both
        // Letter 3 starts at bit 15, the last bit of byte 1. The shift is 16 - 5 - 7 = 4, which
        // leaves that bit and the upper 4 bits of byte 2.
        const int bitsAfterLetter = 16 - bitsPerLetter - firstBit % 8;
        const int value = (twoBytes >> bitsAfterLetter) & letterMask;
        if (letter % lettersPerGroup == 0 && letter > 0) fingerprint += '-';
        fingerprint += base32[value];
    }
    return fingerprint;
}

bool IsMadeFor(std::string_view certificate, const char* address) {
    BIO* input = BIO_new_mem_buf(certificate.data(), int(certificate.size()));
    X509* parsed = PEM_read_bio_X509(input, nullptr, nullptr, nullptr);
    BIO_free(input);
    // Text that can't be parsed gives null, and so false. The check returns negative numbers for
    // errors, so only 1 is a match.
    const bool isMadeFor = parsed && X509_check_ip_asc(parsed, address, 0) == 1;
    X509_free(parsed);
    return isMadeFor;
}

}  // namespace Orvanta

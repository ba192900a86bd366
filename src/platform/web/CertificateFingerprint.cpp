#include "web/CertificateFingerprint.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include "core/Checksum.h"

namespace Orvanta {

std::string FingerprintOf(std::string_view certificate) {
    const std::string hash = Sha256(certificate);
    std::string mark;
    for (int bit = 0; bit < 80; bit += 5) {  // each letter stands for 5 bits
        const int pair = uint8_t(hash[bit / 8]) << 8 | uint8_t(hash[bit / 8 + 1]);
        if (bit % 20 == 0 && bit > 0) mark += '-';
        mark += "ABCDEFGHIJKLMNOPQRSTUVWXYZ234567"[pair >> (11 - bit % 8) & 31];
    }
    return mark;
}

bool IsMadeFor(std::string_view certificate, const char* address) {
    BIO* text = BIO_new_mem_buf(certificate.data(), int(certificate.size()));
    X509* read = PEM_read_bio_X509(text, nullptr, nullptr, nullptr);
    BIO_free(text);
    const bool isMadeFor = read && X509_check_ip_asc(read, address, 0) == 1;
    X509_free(read);
    return isMadeFor;
}

}  // namespace Orvanta

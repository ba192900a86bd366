/*
 * Writes the first 80 bits of a certificate's hash as 16 Base32 letters, with a hyphen between
 * groups of four.
 */
#include "web/CertificateMark.h"

#include "core/Checksum.h"

namespace Orvanta {

std::string MarkOf(std::string_view certificate) {
    const std::string hash = Sha256(certificate);
    std::string mark;
    for (int bit = 0; bit < 80; bit += 5) {  // each letter has five of them
        const int pair = uint8_t(hash[bit / 8]) << 8 | uint8_t(hash[bit / 8 + 1]);
        if (bit % 20 == 0 && bit > 0) mark += '-';
        // At bit 35, the shift is 11 - 3 = 8, which leaves the lower 5 bits of byte 4.
        mark += "ABCDEFGHIJKLMNOPQRSTUVWXYZ234567"[pair >> (11 - bit % 8) & 31];
    }
    return mark;
}

}  // namespace Orvanta

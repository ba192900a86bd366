#include "core/Checksum.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace Orvanta {

std::string Checksum(std::string_view content) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned int length = 0;
    if (!EVP_Digest(content.data(), content.size(), digest, &length, EVP_md5(), nullptr))
        throw std::runtime_error("MD5 is not available");
    char text[2 * EVP_MAX_MD_SIZE];
    return {text, size_t(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text), digest, int(length)))};
}

}  // namespace Orvanta

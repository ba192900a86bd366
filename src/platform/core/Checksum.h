#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// Returns the MD5 digest in Base64, as web servers send it in the header Content-MD5.
std::string Md5Base64(std::string_view content);

// Returns the 32 bytes of the digest.
std::string Sha256(std::string_view content);

// Returns two hexadecimal digits for each byte: "5feceb66".
std::string HexOf(std::string_view bytes);

// Returns URL-safe Base64: with "-" and "_" instead of "+" and "/", and without padding.
std::string Base64Url(std::string_view bytes);

}  // namespace Orvanta

#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// Base64 of the MD5 digest, by which the stores of the web know a file's content.
std::string Checksum(std::string_view content);

// Its 32 bytes.
std::string Sha256(std::string_view content);

// Two digits for each byte: "5feceb66".
std::string HexOf(std::string_view bytes);

// Base64 as it stands in addresses and web tokens, with "-" and "_" and nothing at its end.
std::string Base64Url(std::string_view bytes);

}  // namespace Orvanta

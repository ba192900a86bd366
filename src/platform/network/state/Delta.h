#pragma once

#include <cstdint>
#include <span>

#include "network/Bytes.h"

namespace Orvanta {

// Writes how the words of one object differ from what the reader has; both ends know the length.
void WriteDelta(ByteWriter& to, std::span<const uint32_t> before, std::span<const uint32_t> now);
// Turns `words`, which hold the state before, into the state now.
void ReadDelta(ByteReader& from, std::span<uint32_t> words);

}  // namespace Orvanta

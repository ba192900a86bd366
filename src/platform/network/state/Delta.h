#pragma once

#include <cstdint>
#include <span>

#include "network/Bytes.h"

namespace Orvanta {

// Writes the difference between two states of an object. Both have the same length, which the reader must
// know.
void WriteDelta(ByteWriter& to, std::span<const uint32_t> previous, std::span<const uint32_t> current);
// Applies a delta to `words`. They must contain the state that was `previous` for WriteDelta, and are changed
// to the state that was `current`.
void ReadDelta(ByteReader& from, std::span<uint32_t> words);

}  // namespace Orvanta

#pragma once

#include <cstdint>
#include <span>

#include "network/Bytes.h"

namespace Orvanta {

// Writes the difference between two states of an object. Both have the same length, which the reader must
// know.
void WriteDelta(ByteWriter& to, std::span<const uint32_t> previous, std::span<const uint32_t> current);
// Reads a delta, and changes `words` from the state `previous` to the state `current` that were passed to
// WriteDelta.
void ReadDelta(ByteReader& from, std::span<uint32_t> words);

}  // namespace Orvanta

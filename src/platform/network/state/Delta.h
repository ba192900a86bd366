#pragma once

#include <cstdint>
#include <span>

#include "network/Bytes.h"

namespace Orvanta {

// Writes the difference between two states of an object. Both must have the same length. The length isn't
// written, so the reader must know it.
void WriteDelta(ByteWriter& to, std::span<const uint32_t> previous, std::span<const uint32_t> current);
// Writes the difference between zeros and this state, for a reader that has no previous state.
void WriteDeltaFromZeros(ByteWriter& to, std::span<const uint32_t> words);
// Reads a difference that WriteDelta has written, and applies it to `words`. Before the call, `words` must
// contain the previous state. Afterwards, it contains the current state.
void ReadDelta(ByteReader& from, std::span<uint32_t> words);

}  // namespace Orvanta

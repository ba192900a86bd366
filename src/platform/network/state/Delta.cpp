#include "network/state/Delta.h"

#include <bit>
#include <cstring>
#include <iterator>

namespace Orvanta {

// A delta is a row of bits:
//
//     0 change            the next word
//     11 number change    a word further on, past number + 1 unchanged ones
//     10                  no more changes; left out behind the very last word
//
// Words that change together lie together (the parts of a vector, the letters of a text), and mostly they
// change by small steps. So a change is the difference to the old word as a number, or just the note that
// the word is now zero. A number is its width, as an index into the table below, and that many bits.

namespace {

constexpr int WidthBits = 3;
constexpr int Widths[1 << WidthBits] = {0, 3, 8, 10, 13, 16, 20, 32};
constexpr uint32_t NowZero = 0;  // the width that no number has

class BitWriter {
public:
    explicit BitWriter(ByteWriter& to) : _to(to) {}

    void Write(uint32_t value, int bits) {
        _bits |= uint64_t(value) << _count;
        _count += bits;
        if (_count < 32) return;
        _to.Write(uint32_t(_bits));
        _bits >>= 32;
        _count -= 32;
    }
    void WriteNumber(uint32_t value) {
        uint32_t width = 1;
        while (int(std::bit_width(value)) > Widths[width]) ++width;
        Write(width, WidthBits);
        Write(value, Widths[width]);
    }
    void Finish() {
        for (; _count > 0; _count -= 8, _bits >>= 8) _to.Write(uint8_t(_bits));
    }

private:
    ByteWriter& _to;
    uint64_t _bits = 0;
    int _count = 0;
};

class BitReader {
public:
    explicit BitReader(ByteReader& from) : _from(from) {}

    uint32_t Read(int bits) {
        for (; _count < bits; _count += 8) _bits |= uint64_t(_from.Read<uint8_t>()) << _count;
        const uint64_t value = _bits & ((uint64_t(1) << bits) - 1);
        _bits >>= bits;
        _count -= bits;
        return uint32_t(value);
    }

private:
    ByteReader& _from;
    uint64_t _bits = 0;
    int _count = 0;
};

// Small steps up and down become small numbers.
uint32_t Fold(uint32_t step) {
    return step << 1 ^ (step >> 31 ? ~0u : 0);
}
uint32_t Unfold(uint32_t number) {
    return number >> 1 ^ (number & 1 ? ~0u : 0);
}

size_t NextChange(std::span<const uint32_t> before, std::span<const uint32_t> now, size_t at) {
    constexpr size_t Stretch = 16;  // most of a state is long stretches without a change
    if (at < now.size() && before[at] != now[at]) return at;
    while (now.size() - at >= Stretch && !std::memcmp(&before[at], &now[at], Stretch * sizeof(uint32_t)))
        at += Stretch;
    while (at < now.size() && before[at] == now[at]) ++at;
    return at;
}

}  // namespace

void WriteDelta(ByteWriter& to, std::span<const uint32_t> before, std::span<const uint32_t> now) {
    BitWriter bits(to);
    for (size_t at = 0; at < now.size(); ++at) {
        const size_t next = NextChange(before, now, at);
        if (next == now.size()) {
            bits.Write(0b01, 2);
            break;
        }
        if (next == at) {
            bits.Write(0, 1);
        } else {
            bits.Write(0b11, 2);
            bits.WriteNumber(uint32_t(next - at - 1));
        }
        at = next;
        if (now[at])
            bits.WriteNumber(Fold(now[at] - before[at]));
        else
            bits.Write(NowZero, WidthBits);
    }
    bits.Finish();
}

void ReadDelta(ByteReader& from, std::span<uint32_t> words) {
    BitReader bits(from);
    // Each round reads bits and moves on, so a hostile delta costs no more than its own length.
    for (size_t at = 0; at < words.size(); ++at) {
        if (bits.Read(1)) {
            if (!bits.Read(1)) return;
            at += size_t(bits.Read(Widths[bits.Read(WidthBits)])) + 1;
            if (at >= words.size()) throw MalformedPacket("change past the end of an object's state");
        }
        const uint32_t width = bits.Read(WidthBits);
        words[at] = width == NowZero ? 0 : words[at] + Unfold(bits.Read(Widths[width]));
    }
}

}  // namespace Orvanta

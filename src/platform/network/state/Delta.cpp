#include "network/state/Delta.h"

#include <bit>
#include <cstring>
#include <iterator>

namespace Orvanta {

// A delta is a sequence of bits:
//
//     0 change            The next word has changed.
//     11 number change    The next number + 1 words are unchanged, the word after them has changed.
//     10                  All further words are unchanged. Omitted after the last word.
//
// A change is the difference between the new and the old word, as a number, or NowZero if the new word is
// zero. A number is an index into `Widths` and then as many bits as that entry says.
//
// This is short because words that change usually lie side by side (the coordinates of a vector, the
// characters of a text) and change by small amounts.

namespace {

constexpr int WidthBits = 3;
constexpr int Widths[1 << WidthBits] = {0, 3, 8, 10, 13, 16, 20, 32};
constexpr uint32_t NowZero = 0;  // an index into Widths that no number uses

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

// Zigzag encoding: small positive and negative differences become small numbers.
uint32_t Fold(uint32_t step) {
    return step << 1 ^ (step >> 31 ? ~0u : 0);
}
uint32_t Unfold(uint32_t number) {
    return number >> 1 ^ (number & 1 ? ~0u : 0);
}

size_t NextChange(std::span<const uint32_t> before, std::span<const uint32_t> now, size_t at) {
    constexpr size_t Stretch = 16;  // words compared at once, since most of a state is unchanged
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
    // Each iteration reads at least one bit, so a hostile delta can't cost more time than its length allows.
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

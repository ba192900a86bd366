#include "network/state/Delta.h"

#include <bit>
#include <cstring>
#include <iterator>

namespace Orvanta {

// A delta is a sequence of bits, which consists of these parts:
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

constexpr int WidthBits = 3;  // the size of an index into Widths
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
    void WriteFlag(bool flag) { Write(flag, 1); }
    void WriteNumber(uint32_t value) {
        uint32_t widthIndex = 1;
        while (int(std::bit_width(value)) > Widths[widthIndex]) ++widthIndex;
        Write(widthIndex, WidthBits);
        Write(value, Widths[widthIndex]);
    }
    void Finish() {
        for (; _count > 0; _count -= 8, _bits >>= 8) _to.Write(uint8_t(_bits));
    }

private:
    ByteWriter& _to;
    uint64_t _bits = 0;  // the bits that aren't written yet; the lowest comes first
    int _count = 0;      // the number of bits in _bits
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
    bool ReadFlag() { return Read(1); }
    uint32_t ReadNumber() {
        const uint32_t widthIndex = Read(WidthBits);
        return Read(Widths[widthIndex]);
    }

private:
    ByteReader& _from;
    uint64_t _bits = 0;  // the bits of the last byte that aren't returned yet; the lowest comes first
    int _count = 0;      // the number of bits in _bits
};

// Zigzag encoding: small positive and negative differences become small numbers. The lowest bit is the sign.
uint32_t ZigzagEncode(uint32_t difference) {
    const bool isNegative = difference >> 31;
    return difference << 1 ^ (isNegative ? ~0u : 0);
}
uint32_t ZigzagDecode(uint32_t number) {
    const bool isNegative = number & 1;
    return number >> 1 ^ (isNegative ? ~0u : 0);
}

// Writes the change of a word: NowZero if the word is zero now, otherwise the current word minus the previous
// one.
void WriteChange(BitWriter& bits, uint32_t previousWord, uint32_t currentWord) {
    if (currentWord == 0)
        bits.Write(NowZero, WidthBits);
    else
        bits.WriteNumber(ZigzagEncode(currentWord - previousWord));
}

// Reads what WriteChange has written, and returns the current word.
uint32_t ReadChange(BitReader& bits, uint32_t previousWord) {
    const uint32_t widthIndex = bits.Read(WidthBits);
    if (widthIndex == NowZero) return 0;
    const uint32_t difference = ZigzagDecode(bits.Read(Widths[widthIndex]));
    return previousWord + difference;
}

// Returns the index of the first changed word from `index` on, or the number of words if there is none.
size_t NextChange(std::span<const uint32_t> previous, std::span<const uint32_t> current, size_t index) {
    constexpr size_t blockWords = 16;
    const size_t end = current.size();
    // Check the word at `index` first. It usually follows a changed word, and changed words usually lie side
    // by side.
    if (index < end && previous[index] != current[index]) return index;
    // Then skip whole blocks of unchanged words, which is faster than comparing single words.
    const auto isBlockUnchanged = [&] {
        return std::memcmp(&previous[index], &current[index], blockWords * sizeof(uint32_t)) == 0;
    };
    while (end - index >= blockWords && isBlockUnchanged()) index += blockWords;
    while (index < end && previous[index] == current[index]) ++index;
    return index;
}

}  // namespace

void WriteDelta(ByteWriter& to, std::span<const uint32_t> previous, std::span<const uint32_t> current) {
    BitWriter bits(to);
    size_t index = 0;
    while (index < current.size()) {
        const size_t changedIndex = NextChange(previous, current, index);
        const size_t unchangedWords = changedIndex - index;
        const bool isNextWordUnchanged = unchangedWords > 0;
        bits.WriteFlag(isNextWordUnchanged);
        if (isNextWordUnchanged) {
            const bool hasMoreChanges = changedIndex < current.size();
            bits.WriteFlag(hasMoreChanges);
            if (!hasMoreChanges) break;
            bits.WriteNumber(uint32_t(unchangedWords - 1));
        }
        WriteChange(bits, previous[changedIndex], current[changedIndex]);
        index = changedIndex + 1;
    }
    bits.Finish();
}

void WriteDeltaFromZeros(ByteWriter& to, std::span<const uint32_t> words) {
    const std::vector<uint32_t> zeros(words.size());
    WriteDelta(to, zeros, words);
}

void ReadDelta(ByteReader& from, std::span<uint32_t> words) {
    BitReader bits(from);
    size_t index = 0;
    // A hostile peer can't cause a long loop with a short packet: each iteration reads at least one bit, and
    // reading beyond the end of the packet throws.
    while (index < words.size()) {
        const bool isNextWordUnchanged = bits.ReadFlag();
        if (isNextWordUnchanged) {
            const bool hasMoreChanges = bits.ReadFlag();
            if (!hasMoreChanges) return;
            const size_t unchangedWords = size_t(bits.ReadNumber()) + 1;
            index += unchangedWords;
            if (index >= words.size()) throw MalformedPacket("change past the end of an object's state");
        }
        words[index] = ReadChange(bits, words[index]);
        ++index;
    }
}

}  // namespace Orvanta

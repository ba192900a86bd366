#pragma once

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace Orvanta {

// Thrown when binary data is invalid. If a peer has sent the data, the session then closes the connection to
// that peer.
struct MalformedPacket : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class ByteWriter {
public:
    template <class T>
    requires std::is_trivially_copyable_v<T>
    void Write(const T& value) {
        // Don't use insert(): g++ 12 would warn of an overflow that can't happen.
        const size_t end = _bytes.size();
        _bytes.resize(end + sizeof(T));
        std::memcpy(_bytes.data() + end, &value, sizeof(T));
    }
    void WriteBytes(std::span<const uint8_t> bytes) {
        _bytes.insert(_bytes.end(), bytes.begin(), bytes.end());
    }
    void WriteText(std::string_view text) {
        WriteVarint(text.size());
        WriteBytes({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
    }
    // Writes seven bits of the number per byte, so numbers below 128 take one byte.
    void WriteVarint(uint64_t value) {
        for (; value >= 0x80; value >>= 7) _bytes.push_back(uint8_t(value | 0x80));
        _bytes.push_back(uint8_t(value));
    }
    // Writes a number that can be negative. Numbers from -64 to 63 take one byte.
    void WriteSigned(int64_t value) { WriteVarint(uint64_t(value) << 1 ^ uint64_t(value >> 63)); }

    size_t Size() const { return _bytes.size(); }
    void Clear() { _bytes.clear(); }
    std::span<const uint8_t> Bytes() const { return _bytes; }
    std::vector<uint8_t> Take() { return std::move(_bytes); }

private:
    std::vector<uint8_t> _bytes;
};

// Reads untrusted data. Throws MalformedPacket instead of reading past its end.
class ByteReader {
public:
    explicit ByteReader(std::span<const uint8_t> bytes) : _remaining(bytes) {}

    template <class T>
    requires std::is_trivially_copyable_v<T> T Read() {
        T value;
        std::memcpy(static_cast<void*>(&value), ReadBytes(sizeof(T)).data(), sizeof(T));
        return value;
    }
    std::span<const uint8_t> ReadBytes(size_t count) {
        if (count > _remaining.size()) throw MalformedPacket("the packet ends too early");
        const auto bytes = _remaining.first(count);
        _remaining = _remaining.subspan(count);
        return bytes;
    }
    std::string ReadText() {
        const auto bytes = ReadBytes(ReadCount());
        return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
    }
    uint64_t ReadVarint() {
        uint64_t value = 0;
        for (int shift = 0; shift < 64; shift += 7) {
            const uint8_t byte = Read<uint8_t>();
            value |= uint64_t(byte & 0x7F) << shift;
            if (byte < 0x80) return value;
        }
        throw MalformedPacket("number with more than 64 bits");
    }
    // Reads a tick, an id or a count. Throws MalformedPacket above 2^30, because no real session reaches such
    // numbers.
    int ReadInt() {
        const uint64_t number = ReadVarint();
        if (number > 1u << 30) throw MalformedPacket("number above 2^30");
        return int(number);
    }
    int64_t ReadSigned() {
        const uint64_t value = ReadVarint();
        return int64_t(value >> 1) ^ -int64_t(value & 1);
    }
    // Reads the number of entries that follow. Throws MalformedPacket if the rest of the packet is too short
    // for that many entries of at least `minEntryBytes` bytes.
    size_t ReadCount(size_t minEntryBytes = 1) {
        const uint64_t count = ReadVarint();
        if (count > _remaining.size() / minEntryBytes)
            throw MalformedPacket("more entries than the packet can hold");
        return size_t(count);
    }

    size_t Remaining() const { return _remaining.size(); }

private:
    std::span<const uint8_t> _remaining;
};

}  // namespace Orvanta

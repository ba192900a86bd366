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

// What a peer sent makes no sense. Ends that peer's connection, never the process.
struct MalformedPacket : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class ByteWriter {
public:
    template <class T>
    requires std::is_trivially_copyable_v<T>
    void Write(const T& value) {
        // Not insert: g++ 12 warns of an overflow in it that isn't there.
        const size_t end = _bytes.size();
        _bytes.resize(end + sizeof(T));
        std::memcpy(_bytes.data() + end, &value, sizeof(T));
    }
    void WriteBytes(std::span<const uint8_t> bytes) {
        _bytes.insert(_bytes.end(), bytes.begin(), bytes.end());
    }
    void WriteText(std::string_view text) {
        WriteSmall(text.size());
        WriteBytes({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
    }
    // Seven bits a byte: small numbers take little room.
    void WriteSmall(uint64_t value) {
        for (; value >= 0x80; value >>= 7) _bytes.push_back(uint8_t(value | 0x80));
        _bytes.push_back(uint8_t(value));
    }
    void WriteSigned(int64_t value) { WriteSmall(uint64_t(value) << 1 ^ uint64_t(value >> 63)); }

    size_t Size() const { return _bytes.size(); }
    void Clear() { _bytes.clear(); }
    std::span<const uint8_t> Bytes() const { return _bytes; }
    std::vector<uint8_t> Take() { return std::move(_bytes); }

private:
    std::vector<uint8_t> _bytes;
};

// Reads what a stranger wrote: every count is checked against the bytes that are left.
class ByteReader {
public:
    explicit ByteReader(std::span<const uint8_t> bytes) : _left(bytes) {}

    template <class T>
    requires std::is_trivially_copyable_v<T> T Read() {
        T value;
        std::memcpy(static_cast<void*>(&value), ReadBytes(sizeof(T)).data(), sizeof(T));
        return value;
    }
    std::span<const uint8_t> ReadBytes(size_t count) {
        if (count > _left.size()) throw MalformedPacket("packet ends too early");
        const auto bytes = _left.first(count);
        _left = _left.subspan(count);
        return bytes;
    }
    std::string ReadText() {
        const auto bytes = ReadBytes(ReadCount());
        return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
    }
    uint64_t ReadSmall() {
        uint64_t value = 0;
        for (int shift = 0; shift < 64; shift += 7) {
            const uint8_t byte = Read<uint8_t>();
            value |= uint64_t(byte & 0x7F) << shift;
            if (byte < 0x80) return value;
        }
        throw MalformedPacket("number without an end");
    }
    // A tick or a count, which no real session lets grow past 2^30.
    int ReadNumber() {
        const uint64_t number = ReadSmall();
        if (number > 1u << 30) throw MalformedPacket("number too large");
        return int(number);
    }
    int64_t ReadSigned() {
        const uint64_t value = ReadSmall();
        return int64_t(value >> 1) ^ -int64_t(value & 1);
    }
    // A count of things that take at least so many bytes each.
    size_t ReadCount(size_t bytesEach = 1) {
        const uint64_t count = ReadSmall();
        if (count > _left.size() / bytesEach) throw MalformedPacket("count larger than the packet");
        return size_t(count);
    }

    size_t Left() const { return _left.size(); }

private:
    std::span<const uint8_t> _left;
};

}  // namespace Orvanta

#pragma once

#include <string>
#include <type_traits>
#include <vector>

#include "core/EnumNames.h"
#include "network/Bytes.h"
#include "network/NetworkText.h"
#include "network/NetworkValue.h"

namespace Orvanta::detail {

// Writes and reads one argument of a remote call. Numbers and structs are written as bytes, texts and lists
// with their length. Read throws MalformedPacket if the packet is too short or an enum value has no name.
template <class T>
struct Argument {
    static void Write(ByteWriter& to, T value) {
        CheckNetworkValue<T>();
        __builtin_clear_padding(&value);
        to.Write(value);
    }
    static T Read(ByteReader& from) {
        CheckNetworkValue<T>();
        return from.Read<T>();
    }
};

template <>
struct Argument<bool> {
    static void Write(ByteWriter& to, bool value) { to.Write(value); }
    static bool Read(ByteReader& from) { return from.Read<uint8_t>() != 0; }
};

// Game code uses enum values as indices. Values without a name are rejected: they could be out of range.
template <class T>
requires std::is_enum_v<T>
struct Argument<T> {
    static void Write(ByteWriter& to, T value) {
        if (EnumName(value).empty()) throw std::logic_error("only named values of an enum can be sent");
        to.WriteVarint(uint64_t(value));
    }
    static T Read(ByteReader& from) {
        const uint64_t value = from.ReadVarint();
        if (value >= EnumNames<T>().size() || EnumNames<T>()[value].empty())
            throw MalformedPacket("enum value without a name");
        return T(value);
    }
};

template <>
struct Argument<std::string> {
    static void Write(ByteWriter& to, const std::string& value) { to.WriteText(value); }
    static std::string Read(ByteReader& from) { return from.ReadText(); }
};

template <size_t N>
struct Argument<NetworkText<N>> {
    static void Write(ByteWriter& to, const NetworkText<N>& value) { to.WriteText(std::string(value)); }
    static NetworkText<N> Read(ByteReader& from) { return from.ReadText(); }
};

template <class T>
struct Argument<std::vector<T>> {
    static void Write(ByteWriter& to, const std::vector<T>& values) {
        to.WriteVarint(values.size());
        for (const T& value : values) Argument<T>::Write(to, value);
    }
    static std::vector<T> Read(ByteReader& from) {
        std::vector<T> values;  // without reserve(), since the sender may claim more values than it sends
        for (size_t count = from.ReadCount(); count > 0; --count) values.push_back(Argument<T>::Read(from));
        return values;
    }
};

}  // namespace Orvanta::detail

#pragma once

#include <string>
#include <type_traits>
#include <vector>

#include "core/EnumNames.h"
#include "network/Bytes.h"
#include "network/NetworkText.h"
#include "network/NetworkValue.h"

namespace Orvanta::detail {

// How an argument of a remote call travels: plain values and structs as their bytes, texts and lists with
// their length. What a stranger sends is read within the packet's bounds, and only into valid values.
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

// Game code looks things up by enums, so only values with a name come in.
template <class T>
requires std::is_enum_v<T>
struct Argument<T> {
    static void Write(ByteWriter& to, T value) {
        if (EnumName(value).empty()) throw std::logic_error("only named values of an enum can be sent");
        to.WriteSmall(uint64_t(value));
    }
    static T Read(ByteReader& from) {
        const uint64_t value = from.ReadSmall();
        if (value >= EnumNames<T>().size() || EnumNames<T>()[value].empty())
            throw MalformedPacket("a value that its enum doesn't have");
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
        to.WriteSmall(values.size());
        for (const T& value : values) Argument<T>::Write(to, value);
    }
    static std::vector<T> Read(ByteReader& from) {
        std::vector<T> values;  // grows with what is really there, whatever the count claims
        for (size_t left = from.ReadCount(); left > 0; --left) values.push_back(Argument<T>::Read(from));
        return values;
    }
};

}  // namespace Orvanta::detail

#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "core/EnumNames.h"

namespace Orvanta {

struct DateTime;
struct Vector2;
struct Vector2Int;
struct Vector3;

// Converts a value to text. To use values of another type in Format, declare a ToText for them in the
// namespace of the type.
std::string ToText(const Vector2& vector);   // (1.00, 2.00)
std::string ToText(const Vector3& vector);   // (1.00, 2.00, 0.00)
std::string ToText(const Vector2Int& cell);  // (1, 2)

// An argument of Format: a number, a text, a bool ("True" or "False"), a DateTime, an enumeration (its name),
// or any type that has a ToText.
class TextValue {
public:
    template <class T>
    TextValue(const T& value);
    TextValue(const TextValue&) = delete;
    TextValue& operator=(const TextValue&) = delete;

    void AppendTo(std::string& text, std::string_view format = {}) const;

private:
    enum class Kind { Text, Integer, Float, Double, Time };

    void StoreText(std::string text) {
        _storedText = std::move(text);
        _textView = _storedText;
    }
    void AppendShortestNumber(std::string& text) const;
    void AppendNumber(std::string& text, std::string_view formatText) const;

    Kind _kind = Kind::Text;
    bool _isNegative = false;
    union {
        uint64_t _magnitude = 0;  // the absolute value of an integer
        int64_t _ticks;
        double _real;
    };
    std::string_view _textView;
    std::string _storedText;  // the text to which _textView refers, if StoreText was called
};

void AppendFormat(std::string& text, std::string_view format, const TextValue* values, size_t count);

// Replaces the numbered placeholders of a format with the values:
//
//     Format("Agent {0} is dead at {1}", player, position)
//
// A placeholder can also say how to write its value:
//
//     {0:D2}     07           whole number with at least 2 digits, as {0:00}
//     {0:F2}     1234.50      2 decimals, as {0:0.00}; halves are rounded away from zero
//     {0:N0}     1,234        groups of three digits; {0:#,###} too, but shows nothing for 0
//     {0:P0}     46%          0.46 as a percentage
//     {0:yyyy.MM.dd HH:mm}    a time; also yy, ss, and f for each decimal of the second
//
// Placeholders without a value stay in the text unchanged, since formats also come from content files.
template <class... Values>
std::string Format(std::string_view format, const Values&... values) {
    std::string text;
    const TextValue textValues[] = {TextValue(values)..., TextValue("")};  // an array can't be empty
    AppendFormat(text, format, textValues, sizeof...(values));
    return text;
}

// --- editing

std::string Trim(std::string_view text);   // removes white space at both ends
std::string Lower(std::string_view text);  // ASCII letters only
std::string Upper(std::string_view text);
// Replaces each occurrence of `searched`, which must not be empty. The replacement may contain `searched`.
void ReplaceAll(std::string& text, std::string_view searched, std::string_view replacement);

enum class EmptyPieces { Keep, Drop };
// Splits a text at each character that is one of the separators.
std::vector<std::string> Split(
    std::string_view text, std::string_view separators, EmptyPieces emptyPieces = EmptyPieces::Keep);

template <class Range>
std::string Join(const Range& values, std::string_view separator) {
    std::string text;
    bool isFirst = true;
    for (const auto& value : values) {
        if (!isFirst) text += separator;
        isFirst = false;
        TextValue(value).AppendTo(text);
    }
    return text;
}

// --- UTF-8

struct DecodedCharacter {
    char32_t CodePoint = 0;
    size_t Length = 0;  // in bytes; 0 if the text is empty or doesn't begin with a valid character
};
DecodedCharacter DecodeFirstCharacter(std::string_view text);
bool IsUtf8(std::string_view text);
// CountCharacters and FirstCharacters count each byte that isn't valid UTF-8 as one character.
size_t CountCharacters(std::string_view text);
std::string_view FirstCharacters(std::string_view text, size_t count);

// ---------------------------------------------------------------------------------------------------

template <class T>
TextValue::TextValue(const T& value) {
    if constexpr (std::same_as<T, bool>) {
        _textView = value ? "True" : "False";
    } else if constexpr (std::same_as<T, char>) {
        _textView = {&value, 1};
    } else if constexpr (std::integral<T>) {
        _kind = Kind::Integer;
        _isNegative = value < T(0);
        _magnitude = _isNegative ? 0 - uint64_t(value) : uint64_t(value);  // -value could overflow
    } else if constexpr (std::floating_point<T>) {
        _kind = std::same_as<T, float> ? Kind::Float : Kind::Double;
        _real = value;
    } else if constexpr (std::same_as<T, DateTime>) {
        _kind = Kind::Time;
        _ticks = value.Ticks;
    } else if constexpr (requires { ToText(value); }) {
        StoreText(ToText(value));
    } else if constexpr (std::is_enum_v<T>) {
        _textView = EnumName(value);
        const bool hasName = !_textView.empty();
        if (!hasName) StoreText(std::to_string(int64_t(value)));
    } else if constexpr (std::is_pointer_v<T>) {
        if (value) _textView = value;
    } else {
        _textView = value;  // a string, a string_view or a string literal
    }
}

}  // namespace Orvanta

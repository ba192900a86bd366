#include "core/Text.h"

#include <charconv>
#include <chrono>
#include <limits>

#include "core/Clock.h"
#include "core/Vector.h"

namespace Orvanta {

namespace {

constexpr int MaxDigits = 20;  // formats in content files could ask for a million
constexpr std::string_view WhiteSpace = " \t\r\n\f\v";

// How to write a number, read from a format such as "F2" or "0.00".
struct NumberFormat {
    int wholeDigits = 1;  // the minimum before the decimal point
    int decimals = 0, optionalDecimals = 0;
    bool hasThousandsSeparators = false;
    bool isPercentage = false;
};

// Reads formats that show each digit as a character, such as "00", "#,###" or "0.0#": "0" is a digit that is
// always written, "#" one that is left out if it isn't needed.
NumberFormat ReadDigitFormat(std::string_view text) {
    const std::string_view whole = text.substr(0, text.find('.'));
    const std::string_view decimals = text.substr(std::min(whole.size() + 1, text.size()));
    const auto count = [](std::string_view part, char sign) {
        return std::min(int(std::count(part.begin(), part.end(), sign)), MaxDigits);
    };
    return {.wholeDigits = count(whole, '0'),
        .decimals = count(decimals, '0'),
        .optionalDecimals = count(decimals, '#'),
        .hasThousandsSeparators = whole.find(',') != whole.npos};
}

// Reads formats that begin with a letter ("D2", "F3", "N0", "P1"), or show each digit as a character
// ("0.00").
NumberFormat ReadNumberFormat(std::string_view text) {
    const char letter = text[0];
    int digits = letter == 'D' ? 1 : 2;  // unless the text has a number
    std::from_chars(text.data() + 1, text.data() + text.size(), digits);
    digits = std::clamp(digits, 0, MaxDigits);
    switch (letter) {
        case 'D':
            return {.wholeDigits = digits};
        case 'F':
            return {.decimals = digits};
        case 'N':
            return {.decimals = digits, .hasThousandsSeparators = true};
        case 'P':
            return {.decimals = digits, .hasThousandsSeparators = true, .isPercentage = true};
        default:
            return ReadDigitFormat(text);
    }
}

// Returns the decimal digits of a number that isn't negative, with a point if there are decimals.
std::string DigitsOf(double value, int decimals) {
    char buffer[std::numeric_limits<double>::max_exponent10 + MaxDigits + 3];
    const auto written = std::to_chars(buffer, std::end(buffer), value, std::chars_format::fixed, decimals);
    return {buffer, written.ptr};
}

// Returns the next larger number, so that halves are rounded up. Otherwise a number such as 2.675, which is
// stored as slightly less, would be rounded down.
template <class Real>
double RaiseForRounding(Real value) {
    return std::nextafter(value, std::numeric_limits<Real>::infinity());
}

// Appends a number whose digits are given without a sign.
void AppendDigits(std::string& text, std::string_view digits, bool isNegative, const NumberFormat& format) {
    const size_t point = std::min(digits.find('.'), digits.size());
    std::string whole(digits.substr(0, point));
    if (whole == "0") whole.clear();
    whole.insert(0, format.wholeDigits - std::min(size_t(format.wholeDigits), whole.size()), '0');
    if (format.hasThousandsSeparators)
        for (size_t i = whole.size(); i > 3;) whole.insert(i -= 3, 1, ',');

    std::string decimals(digits.substr(std::min(point + 1, digits.size())));
    const size_t minDecimals = size_t(format.decimals);
    decimals.resize(std::max(decimals.size(), minDecimals), '0');
    while (decimals.size() > minDecimals && decimals.back() == '0') decimals.pop_back();

    const bool isZero = (whole + decimals).find_first_not_of("0,") == std::string::npos;
    if (isNegative && !isZero) text += '-';
    text += whole;
    if (!decimals.empty()) text.append(".").append(decimals);
    if (format.isPercentage) text += '%';
}

// Appends the fewest digits that read back as the same number.
template <class Real>
void AppendShortest(std::string& text, Real value) {
    const Real magnitude = std::abs(value);
    const bool isReadable = magnitude == 0 || (magnitude >= Real(1e-5) && magnitude < Real(1e15));
    char digits[64];
    const auto notation = isReadable ? std::chars_format::fixed : std::chars_format::general;
    const Real withoutMinusZero = value + 0;
    text.append(digits, std::to_chars(digits, std::end(digits), withoutMinusZero, notation).ptr);
}

void AppendPadded(std::string& text, int64_t value, size_t minDigits) {
    const std::string number = std::to_string(value);
    text.append(minDigits - std::min(minDigits, number.size()), '0').append(number);
}

void AppendTime(std::string& text, int64_t ticks, std::string_view format) {
    using namespace std::chrono;
    constexpr int64_t ticksPerDay = 86'400 * DateTime::TicksPerSecond;
    constexpr sys_days firstDay = year{1} / 1 / 1;
    const int64_t ticksOfDay = ((ticks % ticksPerDay) + ticksPerDay) % ticksPerDay;
    const year_month_day date = firstDay + days((ticks - ticksOfDay) / ticksPerDay);
    const int64_t second = ticksOfDay / DateTime::TicksPerSecond;

    while (!format.empty()) {
        const char letter = format[0];
        const size_t length = std::min(format.find_first_not_of(letter), format.size());
        switch (letter) {
            case 'y':
                AppendPadded(text, length > 2 ? int(date.year()) : int(date.year()) % 100, length);
                break;
            case 'M':
                AppendPadded(text, unsigned(date.month()), length);
                break;
            case 'd':
                AppendPadded(text, unsigned(date.day()), length);
                break;
            case 'H':
                AppendPadded(text, second / 3600, length);
                break;
            case 'm':
                AppendPadded(text, second / 60 % 60, length);
                break;
            case 's':
                AppendPadded(text, second % 60, length);
                break;
            case 'f': {
                std::string decimals;
                AppendPadded(decimals, ticksOfDay % DateTime::TicksPerSecond, 7);
                text += decimals.substr(0, length);
                break;
            }
            default:
                text.append(length, letter);
        }
        format.remove_prefix(length);
    }
}

// Returns the length of the UTF-8 character at the start of a text in bytes, or 0 if there is no valid one.
size_t CharacterLength(std::string_view text) {
    const auto byte = [&](size_t i) { return i < text.size() ? uint8_t(text[i]) : 0; };
    const auto isContinuation = [&](size_t i) { return (byte(i) & 0xC0) == 0x80; };
    const uint32_t first = byte(0), second = byte(1);
    if (first < 0x80) return text.empty() ? 0 : 1;
    if (first < 0xC2 || first > 0xF4 || !isContinuation(1)) return 0;
    if (first < 0xE0) return 2;
    const uint32_t firstTwo = first << 8 | second;
    const bool isOverlong = firstTwo < 0xE0A0, isSurrogate = firstTwo >= 0xEDA0 && firstTwo < 0xEE00;
    if (isOverlong || isSurrogate) return 0;
    if (!isContinuation(2)) return 0;
    if (first < 0xF0) return 3;
    return firstTwo >= 0xF090 && firstTwo < 0xF490 && isContinuation(3) ? 4 : 0;
}

// Returns the index of the next character. Each byte that isn't valid UTF-8 counts as a character.
size_t NextCharacter(std::string_view text, size_t at) {
    return at + std::max<size_t>(CharacterLength(text.substr(at)), 1);
}

}  // namespace

void TextValue::AppendTo(std::string& text, std::string_view format) const {
    switch (_kind) {
        case Kind::Text:
            text += _text;
            break;
        case Kind::Time:
            AppendTime(text, _ticks, format.empty() ? "yyyy-MM-dd HH:mm:ss" : format);
            break;
        default:
            if (format.empty())
                AppendShortestNumber(text);
            else
                AppendNumber(text, format);
    }
}

void TextValue::AppendShortestNumber(std::string& text) const {
    if (_kind == Kind::Float) return AppendShortest(text, float(_real));
    if (_kind == Kind::Double) return AppendShortest(text, _real);
    if (_negative) text += '-';
    text += std::to_string(_magnitude);
}

void TextValue::AppendNumber(std::string& text, std::string_view formatText) const {
    const NumberFormat format = ReadNumberFormat(formatText);
    const bool isInteger = _kind == Kind::Integer;
    if (isInteger && !format.isPercentage)
        return AppendDigits(text, std::to_string(_magnitude), _negative, format);

    const double magnitude = isInteger ? double(_magnitude) : std::abs(_real);
    double value = _kind == Kind::Float ? RaiseForRounding(float(magnitude)) : RaiseForRounding(magnitude);
    if (format.isPercentage) value = std::min(value * 100, std::numeric_limits<double>::max());
    const int decimals = std::min(format.decimals + format.optionalDecimals, MaxDigits);
    AppendDigits(text, DigitsOf(value, decimals), isInteger ? _negative : _real < 0, format);
}

void AppendFormat(std::string& text, std::string_view format, const TextValue* values, size_t count) {
    constexpr size_t usualValueLength = 16;
    text.reserve(text.size() + format.size() + usualValueLength * count);
    while (!format.empty()) {
        const size_t open = std::min(format.find('{'), format.size());
        text += format.substr(0, open);
        format.remove_prefix(open);

        const size_t close = format.find('}');
        if (close == format.npos) break;
        size_t index = count;
        const auto [indexEnd, error] = std::from_chars(format.data() + 1, format.data() + close, index);
        const std::string_view valueFormat(indexEnd, format.data() + close - indexEnd);
        const bool isPlaceholder = valueFormat.empty() || valueFormat[0] == ':';
        if (error == std::errc() && index < count && isPlaceholder) {
            values[index].AppendTo(text, valueFormat.substr(std::min<size_t>(1, valueFormat.size())));
            format.remove_prefix(close + 1);
        } else {
            text += '{';
            format.remove_prefix(1);
        }
    }
    text += format;
}

std::string ToText(const Vector2& vector) {
    return Format("({0:F2}, {1:F2})", vector.x, vector.y);
}
std::string ToText(const Vector3& vector) {
    return Format("({0:F2}, {1:F2}, {2:F2})", vector.x, vector.y, vector.z);
}
std::string ToText(const Vector2Int& cell) {
    return Format("({0}, {1})", cell.x, cell.y);
}

std::string Trim(std::string_view text) {
    const size_t first = text.find_first_not_of(WhiteSpace);
    if (first == text.npos) return {};
    return std::string(text.substr(first, text.find_last_not_of(WhiteSpace) + 1 - first));
}

std::string Lower(std::string_view text) {
    std::string lower(text);
    for (char& letter : lower)
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    return lower;
}

std::string Upper(std::string_view text) {
    std::string upper(text);
    for (char& letter : upper)
        if (letter >= 'a' && letter <= 'z') letter -= 'a' - 'A';
    return upper;
}

std::vector<std::string> Split(std::string_view text, std::string_view separators, EmptyPieces empty) {
    std::vector<std::string> pieces;
    for (size_t start = 0; start <= text.size();) {
        const size_t end = std::min(text.find_first_of(separators, start), text.size());
        if (end > start || empty == EmptyPieces::Keep) pieces.emplace_back(text.substr(start, end - start));
        start = end + 1;
    }
    return pieces;
}

bool IsUtf8(std::string_view text) {
    while (!text.empty()) {
        const size_t length = CharacterLength(text);
        if (length == 0) return false;
        text.remove_prefix(length);
    }
    return true;
}

size_t CountCharacters(std::string_view text) {
    size_t count = 0;
    for (size_t at = 0; at < text.size(); at = NextCharacter(text, at)) ++count;
    return count;
}

std::string_view FirstCharacters(std::string_view text, size_t count) {
    size_t at = 0;
    while (count-- > 0 && at < text.size()) at = NextCharacter(text, at);
    return text.substr(0, at);
}

}  // namespace Orvanta

#include "core/Text.h"

#include <charconv>
#include <chrono>
#include <limits>
#include <optional>

#include "core/Clock.h"
#include "core/Vector.h"

namespace Orvanta {

namespace {

constexpr int MaxDigits = 20;  // a limit, because a format in a content file could ask for a million digits
constexpr std::string_view WhiteSpace = " \t\r\n\f\v";

// How to write a number, read from a format such as "F2" or "0.00".
struct NumberFormat {
    int wholeDigits = 1;  // the minimum before the decimal point
    int decimals = 0, optionalDecimals = 0;
    bool hasThousandsSeparators = false;
    bool isPercentage = false;
};

// Returns what stands before and after the decimal point of a number or a format.
std::pair<std::string_view, std::string_view> SplitAtPoint(std::string_view number) {
    const size_t point = number.find('.');
    if (point == number.npos) return {number, {}};
    return {number.substr(0, point), number.substr(point + 1)};
}

// Reads a pattern of digits, such as "00", "#,###" or "0.0#". "0" stands for a digit that is always written,
// "#" for one that is left out if it isn't needed.
NumberFormat ReadDigitPattern(std::string_view text) {
    const auto [whole, decimals] = SplitAtPoint(text);
    const auto countDigits = [](std::string_view part, char digit) {
        return std::min(int(std::ranges::count(part, digit)), MaxDigits);
    };
    return {.wholeDigits = countDigits(whole, '0'),
        .decimals = countDigits(decimals, '0'),
        .optionalDecimals = countDigits(decimals, '#'),
        .hasThousandsSeparators = whole.find(',') != whole.npos};
}

// Reads a format that begins with a letter ("D2", "F3", "N0", "P1"), or a pattern of digits ("0.00").
NumberFormat ReadNumberFormat(std::string_view text) {
    const char letter = text[0];
    const bool isDigitPattern = std::string_view("DFNP").find(letter) == std::string_view::npos;
    if (isDigitPattern) return ReadDigitPattern(text);

    int digits = letter == 'D' ? 1 : 2;  // stays like this if no number follows the letter
    std::from_chars(text.data() + 1, text.data() + text.size(), digits);
    digits = std::clamp(digits, 0, MaxDigits);
    if (letter == 'D') return {.wholeDigits = digits};
    return {.decimals = digits, .hasThousandsSeparators = letter != 'F', .isPercentage = letter == 'P'};
}

constexpr int MaxWholeDigits = std::numeric_limits<double>::max_exponent10 + 1, PointLength = 1;
// The maximum length of a number that isn't negative and is written without an exponent.
constexpr int MaxNumberLength = MaxWholeDigits + PointLength + MaxDigits;

// Returns the decimal digits of a number that isn't negative, with a point if there are decimals.
std::string DigitsOf(double value, int decimals) {
    char buffer[MaxNumberLength];
    const auto written = std::to_chars(buffer, std::end(buffer), value, std::chars_format::fixed, decimals);
    return {buffer, written.ptr};
}

// Returns true if the number lies in the middle between two numbers with this many decimals, as 2.675 does
// between 2.67 and 2.68.
template <class Real>
bool IsHalfway(Real magnitude, int decimals) {
    char buffer[MaxNumberLength];
    const auto written = std::to_chars(buffer, std::end(buffer), magnitude, std::chars_format::fixed);
    const auto [whole, allDecimals] = SplitAtPoint({buffer, size_t(written.ptr - buffer)});
    return allDecimals.size() == size_t(decimals) + 1 && allDecimals.back() == '5';
}

// Returns a number that DigitsOf rounds correctly, with halves rounded up. DigitsOf would round 2.675 down,
// because it is stored as a slightly smaller number. So for a half, this function returns the next larger
// number.
template <class Real>
double NudgedUpIfHalfway(Real magnitude, int decimals) {
    if (!IsHalfway(magnitude, decimals)) return magnitude;
    return std::nextafter(magnitude, std::numeric_limits<Real>::infinity());
}

std::string WithLeadingZeros(std::string digits, size_t minDigits) {
    if (digits.size() < minDigits) digits.insert(0, minDigits - digits.size(), '0');
    return digits;
}

std::string FormatWhole(std::string_view digits, const NumberFormat& format) {
    if (digits == "0") digits = {};  // so that the format decides whether a zero is shown
    std::string whole = WithLeadingZeros(std::string(digits), size_t(format.wholeDigits));
    if (!format.hasThousandsSeparators) return whole;
    constexpr int groupSize = 3;
    for (int i = int(whole.size()) - groupSize; i > 0; i -= groupSize) whole.insert(size_t(i), ",");
    return whole;
}

std::string FormatDecimals(std::string_view digits, const NumberFormat& format) {
    const size_t minDecimals = size_t(format.decimals);
    std::string decimals(digits);
    decimals.resize(std::max(decimals.size(), minDecimals), '0');
    while (decimals.size() > minDecimals && decimals.back() == '0') decimals.pop_back();
    return decimals;
}

// Appends a number in the given format. `digits` has its decimal digits without a sign, such as "12.50".
void AppendDigits(std::string& text, std::string_view digits, bool isNegative, const NumberFormat& format) {
    const auto [wholeDigits, decimalDigits] = SplitAtPoint(digits);
    const std::string whole = FormatWhole(wholeDigits, format);
    const std::string decimals = FormatDecimals(decimalDigits, format);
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
    const bool isReadableWithoutExponent =
        magnitude == 0 || (magnitude >= Real(1e-5) && magnitude < Real(1e15));
    const auto notation = isReadableWithoutExponent ? std::chars_format::fixed : std::chars_format::general;
    const Real withoutMinusZero = value + 0;
    char digits[64];
    text.append(digits, std::to_chars(digits, std::end(digits), withoutMinusZero, notation).ptr);
}

void AppendPadded(std::string& text, int64_t value, size_t minDigits) {
    text += WithLeadingZeros(std::to_string(value), minDigits);
}

void AppendTime(std::string& text, int64_t ticks, std::string_view format) {
    using namespace std::chrono;
    constexpr int64_t ticksPerDay = 86'400 * DateTime::TicksPerSecond;
    constexpr sys_days firstDay = year{1} / 1 / 1;
    // For a time before the year 1, the remainder is negative. Adding a day and taking the remainder again
    // corrects this.
    const int64_t ticksOfDay = ((ticks % ticksPerDay) + ticksPerDay) % ticksPerDay;
    const year_month_day date = firstDay + days((ticks - ticksOfDay) / ticksPerDay);
    const int64_t secondOfDay = ticksOfDay / DateTime::TicksPerSecond;

    while (!format.empty()) {  // each run of the same letter is one part, such as "yyyy"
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
                AppendPadded(text, secondOfDay / 3600, length);
                break;
            case 'm':
                AppendPadded(text, secondOfDay / 60 % 60, length);
                break;
            case 's':
                AppendPadded(text, secondOfDay % 60, length);
                break;
            case 'f': {
                constexpr size_t decimalCount = 7;  // a tick is 0.0000001 seconds
                const int64_t ticksOfSecond = ticksOfDay % DateTime::TicksPerSecond;
                const std::string decimals = WithLeadingZeros(std::to_string(ticksOfSecond), decimalCount);
                text += decimals.substr(0, length);
                break;
            }
            default:
                text.append(length, letter);
        }
        format.remove_prefix(length);
    }
}

// Returns the index of the character after the one at `index`. Each byte that isn't valid UTF-8 counts as a
// character.
size_t NextCharacter(std::string_view text, size_t index) {
    return index + std::max<size_t>(DecodeFirstCharacter(text.substr(index)).Length, 1);
}

struct Placeholder {
    size_t valueIndex = 0;
    std::string_view valueFormat;
};

// Reads a placeholder without its braces, such as "0" or "0:F2". Returns an empty optional if the text isn't
// a placeholder.
std::optional<Placeholder> ReadPlaceholder(std::string_view text) {
    const char* const end = text.data() + text.size();
    Placeholder placeholder;
    const auto [indexEnd, error] = std::from_chars(text.data(), end, placeholder.valueIndex);
    if (error != std::errc()) return {};
    if (indexEnd == end) return placeholder;
    if (*indexEnd != ':') return {};
    placeholder.valueFormat = {indexEnd + 1, end};
    return placeholder;
}

}  // namespace

void TextValue::AppendTo(std::string& text, std::string_view format) const {
    switch (_kind) {
        case Kind::Text:
            text += _textView;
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
    if (_isNegative) text += '-';
    text += std::to_string(_magnitude);
}

void TextValue::AppendNumber(std::string& text, std::string_view formatText) const {
    const bool isInteger = _kind == Kind::Integer;
    const bool hasDigits = isInteger || std::isfinite(_real);
    if (!hasDigits) return AppendShortestNumber(text);  // "inf" or "nan"
    const NumberFormat format = ReadNumberFormat(formatText);
    if (isInteger && !format.isPercentage)
        return AppendDigits(text, std::to_string(_magnitude), _isNegative, format);

    const bool isNegative = isInteger ? _isNegative : _real < 0;
    const double magnitude = isInteger ? double(_magnitude) : std::abs(_real);
    const int decimals = std::min(format.decimals + format.optionalDecimals, MaxDigits);
    // 12.5% is 0.125, so the magnitude has two more decimals than the percentage.
    const int decimalsOfMagnitude = format.isPercentage ? decimals + 2 : decimals;
    // Don't treat a float as a double: 2.675f is halfway between 2.67 and 2.68, but the same number as a
    // double is 2.67499995.
    double value = _kind == Kind::Float ? NudgedUpIfHalfway(float(magnitude), decimalsOfMagnitude)
                                        : NudgedUpIfHalfway(magnitude, decimalsOfMagnitude);
    if (format.isPercentage) {
        const double percentage = std::min(value * 100, std::numeric_limits<double>::max());
        value = NudgedUpIfHalfway(percentage, decimals);  // the multiplication can result in a half again
    }
    AppendDigits(text, DigitsOf(value, decimals), isNegative, format);
}

void AppendFormat(std::string& text, std::string_view format, const TextValue* values, size_t count) {
    constexpr size_t usualValueLength = 16;
    text.reserve(text.size() + format.size() + usualValueLength * count);
    for (;;) {
        const size_t open = format.find('{');
        const size_t close = format.find('}', open);
        const bool hasBraces = close != format.npos;
        if (!hasBraces) break;
        text += format.substr(0, open);
        const std::string_view inBraces = format.substr(open + 1, close - open - 1);
        const std::optional<Placeholder> placeholder = ReadPlaceholder(inBraces);
        if (placeholder && placeholder->valueIndex < count) {
            values[placeholder->valueIndex].AppendTo(text, placeholder->valueFormat);
            format.remove_prefix(close + 1);
        } else {
            text += '{';  // it stays in the text, and a placeholder may follow it
            format.remove_prefix(open + 1);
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
    const size_t last = text.find_last_not_of(WhiteSpace);
    return std::string(text.substr(first, last - first + 1));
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

void ReplaceAll(std::string& text, std::string_view searched, std::string_view replacement) {
    size_t position = text.find(searched);
    while (position != text.npos) {
        text.replace(position, searched.size(), replacement);
        position = text.find(searched, position + replacement.size());
    }
}

std::vector<std::string> Split(std::string_view text, std::string_view separators, EmptyPieces emptyPieces) {
    std::vector<std::string> pieces;
    for (size_t start = 0; start <= text.size();) {
        const size_t end = std::min(text.find_first_of(separators, start), text.size());
        if (end > start || emptyPieces == EmptyPieces::Keep)
            pieces.emplace_back(text.substr(start, end - start));
        start = end + 1;
    }
    return pieces;
}

DecodedCharacter DecodeFirstCharacter(std::string_view text) {
    constexpr DecodedCharacter invalid;
    if (text.empty()) return invalid;
    const uint8_t first = uint8_t(text[0]);
    const bool isAscii = first < 0x80;
    if (isAscii) return {.CodePoint = first, .Length = 1};
    const bool canStartCharacter = first >= 0xC0 && first < 0xF8;
    if (!canStartCharacter) return invalid;

    // The first byte tells the length and has the first bits of the code point. Each of the next bytes has 6
    // more bits.
    size_t length = 2;
    if (first >= 0xE0) length = 3;
    if (first >= 0xF0) length = 4;
    if (text.size() < length) return invalid;
    const int codePointBits = 0x7F >> length;  // the bits before them only tell the length
    char32_t codePoint = first & codePointBits;
    for (const char next : text.substr(1, length - 1)) {
        const bool continuesCharacter = (next & 0xC0) == 0x80;
        if (!continuesCharacter) return invalid;
        codePoint = codePoint << 6 | (next & 0x3F);
    }

    constexpr char32_t smallestOfLength[] = {0, 0, 0x80, 0x800, 0x10000};
    const bool fitsInFewerBytes = codePoint < smallestOfLength[length];
    const bool isHalfOfUtf16Pair = codePoint >= 0xD800 && codePoint < 0xE000;
    const bool isAfterLastCharacter = codePoint > 0x10FFFF;
    if (fitsInFewerBytes || isHalfOfUtf16Pair || isAfterLastCharacter) return invalid;
    return {.CodePoint = codePoint, .Length = length};
}

bool IsUtf8(std::string_view text) {
    while (!text.empty()) {
        const size_t length = DecodeFirstCharacter(text).Length;
        if (length == 0) return false;
        text.remove_prefix(length);
    }
    return true;
}

size_t CountCharacters(std::string_view text) {
    size_t count = 0;
    for (size_t index = 0; index < text.size(); index = NextCharacter(text, index)) ++count;
    return count;
}

std::string_view FirstCharacters(std::string_view text, size_t count) {
    size_t end = 0;
    for (size_t i = 0; i < count && end < text.size(); ++i) end = NextCharacter(text, end);
    return text.substr(0, end);
}

}  // namespace Orvanta

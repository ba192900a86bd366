#include "core/Text.h"

#include <charconv>
#include <chrono>
#include <limits>

#include "core/Clock.h"
#include "core/Vector.h"

namespace Orvanta {

namespace {

constexpr int MostPlaces = 20;  // formats in content files could ask for a million
constexpr std::string_view WhiteSpace = " \t\r\n\f\v";

// How to write a number, read from a format such as "F2" or "0.00".
struct NumberForm {
    int digits = 1;  // the minimum before the decimal point
    int decimals = 0, optionalDecimals = 0;
    bool groups = false;
    bool percent = false;
};

NumberForm ReadNumberForm(std::string_view form) {
    NumberForm read;
    const std::string_view rest = form.substr(1);
    int places = form[0] == 'D' ? 1 : 2;
    std::from_chars(rest.data(), rest.data() + rest.size(), places);
    places = std::clamp(places, 0, MostPlaces);
    switch (form[0]) {
        case 'D':
            read.digits = places;
            return read;
        case 'P':
            read.percent = true;
            [[fallthrough]];
        case 'N':
            read.groups = true;
            [[fallthrough]];
        case 'F':
            read.decimals = places;
            return read;
    }
    const std::string_view whole = form.substr(0, form.find('.'));
    const std::string_view decimals = form.substr(std::min(whole.size() + 1, form.size()));
    const auto count = [](std::string_view text, char sign) {
        return std::min(int(std::count(text.begin(), text.end(), sign)), MostPlaces);
    };
    read.digits = count(whole, '0');
    read.groups = count(whole, ',') > 0;
    read.decimals = count(decimals, '0');
    read.optionalDecimals = count(decimals, '#');
    return read;
}

// Appends the fewest digits that read back as the same number.
template <class Real>
void AppendShortest(std::string& text, Real value) {
    const Real size = std::abs(value);
    const bool plain = size == 0 || (size >= Real(1e-5) && size < Real(1e15));
    char digits[64];
    const auto end = std::to_chars(
        digits, std::end(digits), value + 0, plain ? std::chars_format::fixed : std::chars_format::general);
    text.append(digits, end.ptr);
}

void AppendPadded(std::string& text, int64_t value, size_t digits) {
    const std::string number = std::to_string(value);
    text.append(digits - std::min(digits, number.size()), '0').append(number);
}

void AppendTime(std::string& text, int64_t ticks, std::string_view form) {
    using namespace std::chrono;
    constexpr int64_t ticksPerDay = 86'400 * DateTime::TicksPerSecond;
    constexpr sys_days firstDay = year{1} / 1 / 1;
    const int64_t ofDay = ((ticks % ticksPerDay) + ticksPerDay) % ticksPerDay;
    const year_month_day date = firstDay + days((ticks - ofDay) / ticksPerDay);
    const int64_t second = ofDay / DateTime::TicksPerSecond;

    while (!form.empty()) {
        const char sign = form[0];
        const size_t length = std::min(form.find_first_not_of(sign), form.size());
        switch (sign) {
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
                AppendPadded(decimals, ofDay % DateTime::TicksPerSecond, 7);
                text += decimals.substr(0, length);
                break;
            }
            default:
                text.append(length, sign);
        }
        form.remove_prefix(length);
    }
}

// Returns the length of the UTF-8 character at the start of a text in bytes, or 0 if there is no valid one.
size_t CharacterLength(std::string_view text) {
    const auto byte = [&](size_t i) { return i < text.size() ? uint8_t(text[i]) : 0; };
    const auto follows = [&](size_t i) { return (byte(i) & 0xC0) == 0x80; };
    const uint32_t first = byte(0), second = byte(1);
    if (first < 0x80) return text.empty() ? 0 : 1;
    if (first < 0xC2 || first > 0xF4 || !follows(1)) return 0;
    if (first < 0xE0) return 2;
    const uint32_t start = first << 8 | second;
    if (start < 0xE0A0 || (start >= 0xEDA0 && start < 0xEE00)) return 0;  // overlong encoding, surrogate
    if (!follows(2)) return 0;
    if (first < 0xF0) return 3;
    return start >= 0xF090 && start < 0xF490 && follows(3) ? 4 : 0;
}

// Returns the index of the next character. Each byte that isn't valid UTF-8 counts as a character.
size_t NextCharacter(std::string_view text, size_t at) {
    return at + std::max<size_t>(CharacterLength(text.substr(at)), 1);
}

}  // namespace

void TextValue::AppendTo(std::string& text, std::string_view form) const {
    switch (_kind) {
        case Kind::Text:
            text += _text;
            break;
        case Kind::Time:
            AppendTime(text, _ticks, form.empty() ? "yyyy-MM-dd HH:mm:ss" : form);
            break;
        default:
            AppendNumber(text, form);
    }
}

void TextValue::AppendNumber(std::string& text, std::string_view form) const {
    char buffer[std::numeric_limits<double>::max_exponent10 + MostPlaces + 3];
    const auto integer = [&] {
        return std::string_view(buffer, std::to_chars(buffer, std::end(buffer), _magnitude).ptr - buffer);
    };
    if (form.empty()) {
        if (_kind == Kind::Float) return AppendShortest(text, float(_real));
        if (_kind == Kind::Double) return AppendShortest(text, _real);
        if (_negative) text += '-';
        text += integer();
        return;
    }

    const NumberForm look = ReadNumberForm(form);
    std::string digits;
    bool negative = _negative;
    if (_kind == Kind::Integer && !look.percent) {
        digits = integer();
    } else {
        double value = _kind == Kind::Integer ? double(_magnitude) : std::abs(_real);
        if (_kind != Kind::Integer) negative = _real < 0;
        // Rounds halves up. A number such as 2.675 is stored as slightly less, so its next larger neighbour
        // is rounded instead.
        constexpr float far = std::numeric_limits<float>::infinity();
        value = _kind == Kind::Float ? std::nextafter(float(value), far) : std::nextafter(value, double(far));
        if (look.percent) value = std::min(value * 100, std::numeric_limits<double>::max());
        const int decimals = std::min(look.decimals + look.optionalDecimals, MostPlaces);
        digits = {
            buffer, std::to_chars(buffer, std::end(buffer), value, std::chars_format::fixed, decimals).ptr};
    }

    const size_t point = std::min(digits.find('.'), digits.size());
    std::string whole = digits.substr(0, point);
    std::string decimals = digits.substr(std::min(point + 1, digits.size()));
    if (whole == "0") whole.clear();
    whole.insert(0, look.digits - std::min(size_t(look.digits), whole.size()), '0');
    if (look.groups)
        for (size_t i = whole.size(); i > 3;) whole.insert(i -= 3, 1, ',');
    decimals.resize(std::max(decimals.size(), size_t(look.decimals)), '0');
    while (decimals.size() > size_t(look.decimals) && decimals.back() == '0') decimals.pop_back();

    const bool isZero = (whole + decimals).find_first_not_of("0,") == std::string::npos;
    if (negative && !isZero) text += '-';
    text += whole;
    if (!decimals.empty()) text.append(".").append(decimals);
    if (look.percent) text += '%';
}

void AppendFormat(std::string& text, std::string_view format, const TextValue* values, size_t count) {
    text.reserve(text.size() + format.size() + 16 * count);
    while (!format.empty()) {
        const size_t open = std::min(format.find('{'), format.size());
        text += format.substr(0, open);
        format.remove_prefix(open);

        const size_t close = format.find('}');
        if (close == format.npos) break;
        size_t index = count;
        const auto [end, error] = std::from_chars(format.data() + 1, format.data() + close, index);
        const std::string_view form(end, format.data() + close - end);
        if (error == std::errc() && index < count && (form.empty() || form[0] == ':')) {
            values[index].AppendTo(text, form.substr(std::min<size_t>(1, form.size())));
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

/*
 * Converts the text of table cells to typed values and reports invalid text through the returned
 * bool. What the target holds after a failure depends on the overload: numbers keep their old
 * value, while a bool becomes false.
 */
#include "data/tables/Cell.h"

#include "core/Text.h"
#include "core/Vector.h"
#include "foundations/Numbers.h"

namespace Orvanta {

namespace {
template <class Number>
bool ReadNumber(std::string_view text, Number& into) {
    const std::optional<Number> number = ParseNumber<Number>(text);
    if (number) into = *number;
    return number.has_value();
}
}  // namespace

bool ReadCell(std::string_view text, int16_t& into) {
    int32_t number = 0;
    // Reads the wider type first, so that 40000 is rejected by the range check instead of wrapping
    // in the cast.
    if (!ReadCell(text, number) || !std::in_range<int16_t>(number)) return false;
    into = int16_t(number);
    return true;
}
bool ReadCell(std::string_view text, int32_t& into) {
    return ReadNumber(text, into);
}
bool ReadCell(std::string_view text, float& into) {
    return ReadNumber(text, into);
}
bool ReadCell(std::string_view text, double& into) {
    return ReadNumber(text, into);
}
bool ReadCell(std::string_view text, bool& into) {
    const std::string word = Upper(text);
    into = word == "TRUE";
    return into || word == "FALSE";
}
bool ReadCell(std::string_view text, std::string& into) {
    into = text;
    return true;
}
bool ReadCell(std::string_view text, Vector3& into) {
    // An empty cell skips the parser, so the zeros must be set here.
    into = {};
    return text.empty() || TryParseVector3(text, into);
}

}  // namespace Orvanta

/*
 * Reads parameters from JSON: GetInt and GetFloat parse texts with the functions of Numbers.h, and
 * other values go through Read with a fallback.
 */
#include "foundations/Parameters.h"

#include <nlohmann/json.hpp>

#include "core/Text.h"
#include "core/Vector.h"
#include "foundations/Numbers.h"

namespace Orvanta {

int32_t GetInt(const Json& token, std::string_view key) {
    const Json& value = Member(token, key);
    // The text "31.0" gives 0, unlike the number 31.0.
    if (value.is_string()) return GetIntValue(value.get_ref<const std::string&>());
    const double number = Read(token, key, 0.0);
    const bool isWholeNumber = number == std::trunc(number);  // 31.0 counts as 31
    // The range is checked before the cast, which would be undefined for larger numbers. 2.5 gives
    // 0.
    return isWholeNumber && std::abs(number) <= INT32_MAX ? int32_t(number) : 0;
}

float GetFloat(const Json& token, std::string_view key) {
    const Json& value = Member(token, key);
    if (value.is_string()) return GetFloatValue(value.get_ref<const std::string&>());
    return Read(token, key, 0.f);
}

bool GetBool(const Json& token, std::string_view key) {
    return Read(token, key, false) || Lower(Trim(Read(token, key, ""))) == "true";
}

Vector3 GetVector3(const Json& token, std::string_view key) {
    Vector3 vector;
    // The result can be ignored, because the vector is set even on failure.
    TryParseVector3(Read(token, key, ""), vector);
    return vector;
}

}  // namespace Orvanta

#pragma once

#include "core/EnumNames.h"
#include "core/Json.h"

// How skills and effects read their parameters, which data may write as numbers or as texts:
//
//     {"move_speed": "12.5", "buff_id": 31, "only_owner": "true", "explosion_size": "(2, 2, 1)"}
//
// What is missing or can't be read is 0, false or the enumeration's first value; nothing fails.

namespace Orvanta {

struct Vector3;

int32_t GetInt(const Json& token, std::string_view key);
float GetFloat(const Json& token, std::string_view key);
bool GetBool(const Json& token, std::string_view key);
Vector3 GetVector3(const Json& token, std::string_view key);

// By the value's name or its number.
template <class Enum>
Enum GetEnum(const Json& token, std::string_view key) {
    return EnumFromName<Enum>(Read(token, key, "")).value_or(Enum(GetInt(token, key)));
}

}  // namespace Orvanta

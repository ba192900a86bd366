#pragma once

#include "core/EnumNames.h"
#include "core/Json.h"

// Functions that read the parameters of skills and effects. The data can have the values as numbers or as
// texts:
//
//     {"move_speed": "12.5", "buff_id": 31, "only_owner": "true", "explosion_size": "(2, 2, 1)"}
//
// Missing or invalid values are read as 0, false or the enumeration's value 0; nothing is thrown.

namespace Orvanta {

struct Vector3;

int32_t GetInt(const Json& token, std::string_view key);
float GetFloat(const Json& token, std::string_view key);
bool GetBool(const Json& token, std::string_view key);
Vector3 GetVector3(const Json& token, std::string_view key);

// Accepts the name or the number of an enumeration's value.
template <class Enum>
Enum GetEnum(const Json& token, std::string_view key) {
    return EnumFromName<Enum>(Read(token, key, "")).value_or(Enum(GetInt(token, key)));
}

}  // namespace Orvanta

#pragma once

#include <cstdint>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

// This header only declares Json. Sources that call its members include <nlohmann/json.hpp>.

namespace Orvanta {

// A JSON value. JSON objects keep their members in insertion order and search them linearly, so store
// thousands of entries in an array instead.
using Json = nlohmann::ordered_json;

// Parses a JSON text, which may have comments. Throws an error with the file, the line and the reason if the
// syntax is invalid: "maps/harbour.json:14: <reason>".
Json ParseJson(std::string_view text, std::string_view fileName);
Json ReadJsonFile(const std::string& path);

// Writes everything on one line by default. If `indent` isn't negative, each member gets a line of its own,
// indented by that number of spaces for each level. Invalid UTF-8 is replaced with U+FFFD.
std::string WriteJson(const Json& json, int indent = -1);

// Returns a member of an object, or the fallback if the member is missing, of another type or out of range:
//     const float speed = Read(mover, "speed", 1.5f);
bool Read(const Json& object, std::string_view key, bool fallback);
int32_t Read(const Json& object, std::string_view key, int32_t fallback);
int64_t Read(const Json& object, std::string_view key, int64_t fallback);
float Read(const Json& object, std::string_view key, float fallback);
double Read(const Json& object, std::string_view key, double fallback);
std::string Read(const Json& object, std::string_view key, std::string_view fallback);
std::string Read(const Json& object, std::string_view key, const char* fallback);

// Returns a member of an object, or a null value if it is missing.
const Json& Member(const Json& object, std::string_view key);

}  // namespace Orvanta

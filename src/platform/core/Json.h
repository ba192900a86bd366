#pragma once

#include <cstdint>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

// Sources that build or walk JSON themselves include <nlohmann/json.hpp>.

namespace Orvanta {

// Objects keep their members in the order in which they were written. They search them one by one, so a
// table of thousands belongs into an array of rows.
using Json = nlohmann::ordered_json;

// Comments are allowed. A text that isn't JSON is an error of the form "content/maps/harbour.json:14: why".
Json ParseJson(std::string_view text, std::string_view fileName);
Json ReadJsonFile(const std::string& path);

// In one line, or with an indent one member a line. Never fails: bytes that are no UTF-8 become U+FFFD.
std::string WriteJson(const Json& json, int indent = -1);

// A member of an object, or the fallback if it is missing, null or of another type:
//     const float speed = Read(mover, "speed", 1.5f);
bool Read(const Json& object, std::string_view key, bool fallback);
int32_t Read(const Json& object, std::string_view key, int32_t fallback);
int64_t Read(const Json& object, std::string_view key, int64_t fallback);
float Read(const Json& object, std::string_view key, float fallback);
double Read(const Json& object, std::string_view key, double fallback);
std::string Read(const Json& object, std::string_view key, std::string_view fallback);
std::string Read(const Json& object, std::string_view key, const char* fallback);

// A member to read on in, null if there is none.
const Json& Member(const Json& object, std::string_view key);

}  // namespace Orvanta

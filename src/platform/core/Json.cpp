#include "core/Json.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "core/Files.h"
#include "core/Text.h"

namespace Orvanta {

namespace {

template <class Integer>
Integer ReadInteger(const Json& value, Integer fallback) {
    const auto convert = [fallback](auto number) {
        return std::in_range<Integer>(number) ? Integer(number) : fallback;
    };
    if (value.is_number_unsigned()) return convert(value.get<uint64_t>());
    if (value.is_number_integer()) return convert(value.get<int64_t>());
    return fallback;
}

bool IsDeeperThan(int levels, const Json& json) {
    const auto isTooDeep = [levels](const Json& member) { return IsDeeperThan(levels - 1, member); };
    return json.is_structured() && (levels == 0 || std::any_of(json.begin(), json.end(), isTooDeep));
}

// Returns the number of the line that contains the character at this index.
ptrdiff_t LineAt(std::string_view text, size_t index) {
    const std::string_view textBefore = text.substr(0, index);
    return 1 + std::count(textBefore.begin(), textBefore.end(), '\n');
}

}  // namespace

Json ParseJson(std::string_view text, std::string_view fileName) {
    constexpr int maxDepth = 100;  // callers read Json recursively, which must not overflow the stack
    constexpr bool throwErrors = true, allowComments = true;
    try {
        Json json = Json::parse(text, nullptr, throwErrors, allowComments);
        if (IsDeeperThan(maxDepth, json))
            throw std::runtime_error(
                Format("{0}: lists and objects are nested more than {1} levels deep", fileName, maxDepth));
        return json;
    } catch (const Json::parse_error& error) {
        // The message begins with "[json.exception.parse_error.101] parse error at line 3, column 7: ".
        // Replace that by the file and the line. The line in the message can't be used, because it is one too
        // high if the error is at the end of a line.
        std::string_view reason = error.what();
        reason.remove_prefix(std::min(reason.find(": ") + 2, reason.size()));
        const size_t errorIndex = error.byte - 1;  // `byte` counts from 1
        throw std::runtime_error(Format("{0}:{1}: {2}", fileName, LineAt(text, errorIndex), reason));
    } catch (const Json::exception& error) {
        throw std::runtime_error(Format("{0}: {1}", fileName, error.what()));
    }
}

Json ReadJsonFile(const std::string& path) {
    return ParseJson(ReadFile(path), path);
}

std::string WriteJson(const Json& json, int indent) {
    constexpr bool asciiOnly = false;
    return json.dump(indent, ' ', asciiOnly, Json::error_handler_t::replace);
}

const Json& Member(const Json& object, std::string_view key) {
    static const Json null;
    if (!object.is_object()) return null;
    const auto member = object.find(key);
    return member == object.end() ? null : *member;
}

bool Read(const Json& object, std::string_view key, bool fallback) {
    const Json& value = Member(object, key);
    return value.is_boolean() ? value.get<bool>() : fallback;
}

int32_t Read(const Json& object, std::string_view key, int32_t fallback) {
    return ReadInteger(Member(object, key), fallback);
}

int64_t Read(const Json& object, std::string_view key, int64_t fallback) {
    return ReadInteger(Member(object, key), fallback);
}

float Read(const Json& object, std::string_view key, float fallback) {
    return float(Read(object, key, double(fallback)));
}

double Read(const Json& object, std::string_view key, double fallback) {
    const Json& value = Member(object, key);
    return value.is_number() ? value.get<double>() : fallback;
}

std::string Read(const Json& object, std::string_view key, std::string_view fallback) {
    const Json& value = Member(object, key);
    return value.is_string() ? value.get<std::string>() : std::string(fallback);
}

std::string Read(const Json& object, std::string_view key, const char* fallback) {
    return Read(object, key, std::string_view(fallback));
}

}  // namespace Orvanta

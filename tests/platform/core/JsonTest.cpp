/*
 * Checks that reading JSON is strict about syntax but lenient about values. ParseJson throws an
 * error that names the file, while Read falls back to its default, whose type also decides which
 * values are suitable.
 */
#include "core/Json.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

namespace Orvanta {
namespace {

// Returns "none" if parsing succeeds, so that a missing error fails the comparisons with a file
// name.
std::string ErrorOf(std::string_view text) {
    try {
        ParseJson(text, "content/pad.json");
    } catch (const std::exception& error) {
        return error.what();
    }
    return "none";
}

TEST(JsonReading, ReturnsTheDefaultIfAValueIsMissingOrUnsuitable) {
    const Json pad = ParseJson(R"({
        // how hard it throws
        "speed": 2, "name": "Pad", "on": true, "size": 1.5, "none": null, "huge": 99999999999,
        "mover": { "steps": 6 }
    })",
        "pad");
    EXPECT_EQ(Read(pad, "speed", 1.f), 2.f);
    EXPECT_EQ(Read(pad, "name", "?"), "Pad");
    EXPECT_EQ(Read(pad, "on", false), true);
    EXPECT_EQ(Read(Member(pad, "mover"), "steps", 0), 6);
    // The number needs more than 32 bits, so the int64_t default can receive it and the int
    // default further down can't.
    EXPECT_EQ(Read(pad, "huge", int64_t(0)), 99999999999);

    EXPECT_EQ(Read(pad, "gone", "?"), "?") << "the value is missing";
    EXPECT_EQ(Read(pad, "none", 7), 7) << "the value is null";
    EXPECT_EQ(Read(pad, "name", 7), 7) << "the value is a text";
    EXPECT_EQ(Read(pad, "size", 7), 7) << "the value isn't a whole number";
    EXPECT_EQ(Read(pad, "huge", 7), 7) << "the value is too large for an int";
    EXPECT_EQ(Read(pad, "speed", true), true) << "the value is a number";
    // Member accepts a parent that is a number, so lookups can be chained without checking each
    // level.
    EXPECT_EQ(Read(Member(Member(pad, "speed"), "deeper"), "still", 7), 7) << "the parent isn't an object";
}

TEST(JsonReading, ErrorsNameFileAndLine) {
    const std::string noColon = ErrorOf("{\n  \"a\": 1,\n  \"b\" 2\n}");
    EXPECT_TRUE(noColon.starts_with("content/pad.json:3: ")) << noColon;
    const std::string noClosingQuote = ErrorOf("{\n  \"a\": \"pad\n}");
    EXPECT_TRUE(noClosingQuote.starts_with("content/pad.json:2: ")) << noClosingQuote;
    EXPECT_TRUE(ErrorOf("").starts_with("content/pad.json:1: "));
    // The syntax is valid but the number exceeds the range of a double, so the message has no line
    // number.
    EXPECT_TRUE(ErrorOf("[1e999]").starts_with("content/pad.json: "));
}

TEST(JsonWriting, KeepsTheOrderOfMembersAndReplacesInvalidUtf8) {
    // Sorted members would put "a" first.
    EXPECT_EQ(WriteJson(ParseJson(R"({ "z": 1, "a": [true, 2.5] })", "")), R"({"z":1,"a":[true,2.5]})");
    // The byte FF can't occur in UTF-8; it becomes U+FFFD, which takes three bytes.
    EXPECT_EQ(WriteJson(Json("a\xFFz")), "\"a\xEF\xBF\xBDz\"");
}

}  // namespace
}  // namespace Orvanta

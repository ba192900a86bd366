/*
 * Checks how values become text and how text is split, searched, counted and validated. Format
 * replaces numbered placeholders, each with an optional format after a colon, and leaves malformed
 * ones as they are. The helpers for characters work on UTF-8, where one character may take several
 * bytes.
 */
#include "core/Text.h"

#include <gtest/gtest.h>

#include "core/Clock.h"
#include "core/Vector.h"
#include "network/PlayerRef.h"

namespace Orvanta {
namespace {

// The gap between Rain and Storm provides values that have no name.
enum class Weather { Sun, Rain, Storm = 7 };

struct Boat {
    int masts;
};
// Format finds this overload through the namespace of Boat, so it must be declared there.
std::string ToText(const Boat& boat) {
    return Format("a boat with {0} masts", boat.masts);
}

TEST(Text, FormatsValuesOfAllTypes) {
    // The rounding cases matter most: 2.675 is stored as slightly less in binary, so rounding the
    // stored value would give 2.67, while rounding its shortest decimal form gives 2.68. Halves
    // are rounded away from zero, as 7.25 to 7.3.
    const struct {
        std::string text, expected;
    } cases[] = {
        {Format("Agent {0} is dead at {1} at tick {2}", PlayerRef::FromId(2), Vector3(1, -2.5f), 640),
            "Agent [Player:2] is dead at (1.00, -2.50, 0.00) at tick 640"},
        {Format("{1} before {0}, {1} again", "last", std::string("first")), "first before last, first again"},
        {Format("{0} {1} {2}", true, Vector2Int{3, -4}, Boat{2}), "True (3, -4) a boat with 2 masts"},
        {Format("{0} {1} {2}", Weather::Storm, Weather(5), static_cast<const char*>(nullptr)), "Storm 5 "},
        {Format("{0} {1}", INT64_MIN, UINT64_MAX), "-9223372036854775808 18446744073709551615"},

        // the shortest exact decimals; no exponents in texts for players
        {Format("{0} {1} {2} {3}", 92.5f, 0.1f, 0.1, 300.), "92.5 0.1 0.1 300"},
        {Format("{0} {1}", 1'000'000.f, 0.00025), "1000000 0.00025"},

        // times, prices and percentages
        {Format("{0:D2}:{1:D2}.{2:D3}", 1, 5, 42), "01:05.042"},
        {Format("{0:00}:{1:00}", 100, 7.f), "100:07"},
        {Format("{0:F3} {1:F2} {2:F0}", 61.0004f, 3, 45.6), "61.000 3.00 46"},
        {Format("{0:0.0} {1:F1}", 7.25, 20), "7.3 20.0"},
        {Format("{0:N0} {1:#,###} {2:#,###}.", 1234567, -1234, 0), "1,234,567 -1,234 ."},
        {Format("{0:P0} {1:P0} {2:P1}", 0.456f, 1, 0.125), "46% 100% 12.5%"},
        {Format("{0:P0} {1:P1}", 0.205, 0.1025), "21% 10.3%"},

        // rounds the decimal number, not its binary value; zero has no sign
        {Format("{0:F2} {1:F2} {2:F2} {3:F0}", 2.675, 1.005f, -0.001, 0.5), "2.68 1.01 0.00 1"},

        // large numbers, between which there are few others
        {Format("{0:F3} {1:F0} {2:N0}", 10'000.f, 16'777'216.f, 9e15),
            "10000.000 16777216 9,000,000,000,000,000"},

        // numbers without digits, as errors in a calculation may give
        {Format("{0:F2} {1:P0}", HUGE_VAL, -HUGE_VAL), "inf -inf"},

        // malformed placeholders, as texts from files may have them
        {Format("{ok} {5} {0 {} {0", 1), "{ok} {5} {0 {} {0"},
        {Format("{0:F999999999}", 0.5).substr(0, 5), "0.500"},
    };
    // EXPECT carries on after a failure, so one run shows each wrong case.
    for (const auto& c : cases) EXPECT_EQ(c.text, c.expected);
}

TEST(Text, FormatsTimes) {
    // 0.0625 is a sixteenth and exact in binary, so the four decimals below don't depend on
    // rounding.
    const DateTime march = DateTime::FromUnixSeconds(1709993107).AddSeconds(0.0625);
    EXPECT_EQ(Format("{0:yyyy.MM.dd HH:mm}", march), "2024.03.09 14:05");
    EXPECT_EQ(Format("{0:[yy/MM/dd HH:mm:ss.ffff]}", march), "[24/03/09 14:05:07.0625]");
    // An empty DateTime is the start of year 1, not of 1970.
    EXPECT_EQ(Format("{0:yyyyMMddHHmmssfff}", DateTime()), "00010101000000000");
    // 2000 is a leap year although it is a full century, because it is divisible by 400.
    EXPECT_EQ(Format("{0}", DateTime::FromUnixSeconds(951782400)), "2000-02-29 00:00:00");
}

TEST(Text, SplitsAndJoins) {
    // Each character of the second argument separates on its own. The two commas at the end leave
    // two empty pieces.
    EXPECT_EQ(Join(Split("ui;Net,,", ",;"), "|"), "ui|Net||");
    EXPECT_EQ(Join(Split("ui;Net,,", ",;", EmptyPieces::Drop), "|"), "ui|Net");
    // An empty text still counts as one piece, which is empty.
    EXPECT_EQ(Split("", ",").size(), 1u);
    EXPECT_EQ(Join(std::vector{1.5f, 2.f}, ", "), "1.5, 2");
    EXPECT_EQ(Trim(" \t a b\n"), "a b");
    EXPECT_EQ(Trim(" \n"), "");
    // Only ASCII letters change case, so é stays as it is.
    EXPECT_EQ(Upper("Net é") + Lower("KO_KR"), "NET éko_kr");
}

TEST(Text, ReplacesEachOccurrenceOnce) {
    std::string text = "Hold {Wire}, {Wire}!";
    // The replacement contains the searched text, so the search must go on behind what it has
    // inserted; otherwise it would never end.
    ReplaceAll(text, "{Wire}", "the {Wire}");
    EXPECT_EQ(text, "Hold the {Wire}, the {Wire}!");
}

TEST(Text, CountsCharactersAndNotBytes) {
    // Eight characters in 17 bytes: each Korean one takes three and the flag four.
    EXPECT_EQ(CountCharacters("달리기 go 🏁"), 8u);
    EXPECT_EQ(FirstCharacters("달리기 go", 2), "달리");
    EXPECT_EQ(FirstCharacters("go", 9), "go");

    // The last text is U+10FFFF, the highest character there is. Its successor is among the wrong
    // ones below.
    for (const char* good : {"", "plain", "é달🏁", "\xF4\x8F\xBF\xBF"}) EXPECT_TRUE(IsUtf8(good)) << good;
    // The slashes are overlong forms, which UTF-8 forbids: a search for the byte of '/' would not
    // find them.
    const struct {
        const char *what, *text;
    } wrong[] = {
        {"cut off", "\xEB\x8B"},
        {"a continuation byte alone", "\x8B"},
        {"a slash in two bytes", "\xC0\xAF"},
        {"a slash in three bytes", "\xE0\x80\xAF"},
        {"half of a surrogate pair", "\xED\xA0\x80"},
        {"beyond the last character", "\xF4\x90\x80\x80"},
    };
    for (const auto& c : wrong) EXPECT_FALSE(IsUtf8(c.text)) << c.what;
}

TEST(EnumNames, CanBeConvertedInBothDirections) {
    EXPECT_EQ(EnumFromName<Weather>("Storm"), Weather::Storm);
    EXPECT_FALSE(EnumFromName<Weather>("Snow"));
    // The values without a name have empty names in the list below, and an empty text must not
    // match those.
    EXPECT_FALSE(EnumFromName<Weather>(""));
    // The position in the list is the value, so five empty names stand for 2 to 6.
    EXPECT_EQ(Join(EnumNames<Weather>(), ","), "Sun,Rain,,,,,,Storm");
}

}  // namespace
}  // namespace Orvanta

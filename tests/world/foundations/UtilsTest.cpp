/*
 * Checks three text helpers, which join addresses, color the number of a runner's tag and make
 * room keys.
 */
#include "foundations/Utils.h"

#include <gtest/gtest.h>

#include <set>

#include "core/Color.h"

namespace Orvanta {
namespace {

TEST(Addresses, HaveOneSlashBetweenTheirParts) {
    const struct {
        std::initializer_list<std::string_view> parts;
        std::string url;
    } cases[] = {
        {{"a/", "/b", "c"}, "a/b/c"},
        {{"a", "", "b"}, "a/b"},
        {{"a", ""}, "a/"},
        {{"", "gs://maps//", "//7/"}, "gs://maps/7/"},
        {{}, ""},
    };
    for (const auto& c : cases) EXPECT_EQ(Utils::UrlCombine(c.parts), c.url);
}

TEST(RunnerTags, ShowTheirNumberInAColor) {
    const struct {
        const char *tag, *text;
    } cases[] = {
        {"Runner#12", "Runner<color=#FF8000>#12</color>"},
        {"a#b#c", "a<color=#FF8000>#b</color>"},
        {"달리기", "달리기"},
        {"<b>Kim#1", "<\u2060b>Kim<color=#FF8000>#1</color>"},
        {"", ""},
    };
    // The color becomes FF8000 and its alpha is ignored. Text from a second # on is dropped, and a
    // word joiner after "<" keeps names from acting as markup.
    for (const auto& c : cases) EXPECT_EQ(Utils::RunnerTagToRichText(c.tag, {1, 0.5f, 0, 0.2f}), c.text);
}

TEST(RoomKeys, AreDigitsAndDifferWithinOneMoment) {
    std::set<std::string> keys;
    for (int i = 0; i < 20; ++i) {
        const std::string key = Utils::GenerateUniqueHashKey(5);
        EXPECT_EQ(key.size(), 5u);
        EXPECT_EQ(key.find_first_not_of("0123456789"), key.npos) << key;
        keys.insert(key);
    }
    EXPECT_GT(keys.size(), 10u);
}

}  // namespace
}  // namespace Orvanta

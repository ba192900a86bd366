// Tests how values are read from texts, and how times are shown.

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "core/GameInstance.h"
#include "core/Vector.h"
#include "data/localization/LocalizationManager.h"
#include "data/localization/TimeUtils.h"
#include "foundations/Lists.h"
#include "foundations/Numbers.h"
#include "foundations/Parameters.h"

namespace Orvanta {
namespace {

TEST(Numbers, HaveADecimalPointAndNoSeparators) {
    // The whole number is 0 unless the text is a whole number that fits an int: "-1.5" isn't cut
    // to -1, "2e3" isn't read as 2000, and 3000000000 is too large. A sign and surrounding blanks
    // are fine, but a comma or trailing words make both results 0.
    const struct {
        const char* text;
        float real;
        int whole;
    } cases[] = {
        {"12", 12, 12},
        {" +7\t", 7, 7},
        {"-1.5", -1.5f, 0},
        {"2e3", 2000, 0},
        {"1,5", 0, 0},
        {"1,000", 0, 0},
        {"3000000000", 3e9f, 0},
        {"+-5", 0, 0},
        {"12 cells", 0, 0},
        {"nan", 0, 0},
        {"inf", 0, 0},
        {"", 0, 0},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(GetFloatValue(c.text), c.real) << c.text;
        EXPECT_EQ(GetIntValue(c.text), c.whole) << c.text;
    }
}

TEST(Vectors, NeedThreeNumbers) {
    const struct {
        const char* text;
        bool isValid;
        Vector3 value;
    } cases[] = {
        {"(1.5, 2, -3)", true, {1.5f, 2, -3}},
        {"1,2,3", true, {1, 2, 3}},
        {"1,x,3", false, {1, 0, 3}},
        {"1,2", false, {}},
        {"", false, {}},
    };
    for (const auto& c : cases) {
        // Starts with nines to show that a failed parse overwrites the value, too. "1,x,3" keeps
        // its readable numbers and gives (1, 0, 3), while a text with too few parts gives zeros.
        Vector3 value{9, 9, 9};
        EXPECT_EQ(TryParseVector3(c.text, value), c.isValid) << c.text;
        EXPECT_EQ(value, c.value) << c.text;
    }
}

enum class Target { None, Owner, Enemies };

TEST(SkillParameters, CanBeNumbersOrTextsAndAreZeroOtherwise) {
    const Json skill =
        Json::parse(R"json({"speed": "12.5", "damage": 3, "buff": "31", "level": 2.0, "half": 0.5,
        "far": 1e30, "none": null, "list": [1], "word": "fast", "npcs": true, "owner": " True", "size": "(2, 2, 1)",
        "target": "Enemies", "other": 1})json");
    EXPECT_EQ(GetFloat(skill, "speed"), 12.5f);
    EXPECT_EQ(GetFloat(skill, "damage"), 3);
    EXPECT_EQ(GetInt(skill, "buff"), 31);
    EXPECT_EQ(GetInt(skill, "level"), 2);
    // A half isn't rounded, and 1e30 doesn't fit an int, so both give 0 like the values that
    // aren't numbers. The 2.0 above passes because it is whole.
    for (const char* key : {"half", "far", "none", "list", "word", "missing"})
        EXPECT_EQ(GetInt(skill, key), 0) << key;
    for (const char* key : {"none", "list", "word", "missing"}) EXPECT_EQ(GetFloat(skill, key), 0) << key;
    // A list has no named values, so the lookup gives 0 instead of throwing.
    EXPECT_EQ(GetInt(skill["list"], "speed"), 0);
    // One is a JSON boolean and the other a text, whose blank and capital letter don't matter.
    EXPECT_TRUE(GetBool(skill, "npcs") && GetBool(skill, "owner"));
    EXPECT_FALSE(GetBool(skill, "word") || GetBool(skill, "missing"));
    EXPECT_EQ(GetVector3(skill, "size"), Vector3(2, 2, 1));
    EXPECT_EQ(GetEnum<Target>(skill, "target"), Target::Enemies);
    // A number stands for the enum's value, so 1 is Owner. An unknown name gives None.
    EXPECT_EQ(GetEnum<Target>(skill, "other"), Target::Owner);
    EXPECT_EQ(GetEnum<Target>(skill, "word"), Target::None);
}

TEST(Times, AreFormattedForTheirScreens) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    // The letters of the units come from the localization, so it has to be loaded before a time is
    // formatted.
    LocalizationManager::Load();
    constexpr double minute = 60, hour = 60 * minute, day = 24 * hour;
    // The countdown leaves out days and zero hours or minutes but keeps the seconds, so 1 day, 2
    // hours and 3 minutes give "2H 3M 0S". The score shows only minutes and seconds, here
    // "03:00.000". The float 65.042 is slightly too small, so cutting it off instead of rounding
    // would show .041. Zero, negative, undefined and huge times share one result.
    const struct {
        double seconds;
        const char *all, *short_, *countdown, *score;
    } cases[] = {
        {day + 2 * hour + 3 * minute, "1D 2H 3M", "1D 2H 3M", "2H 3M 0S", "03:00.000"},
        {2 * hour + 59, "0D 2H 0M", "2H 0M", "2H 59S", "00:59.000"},
        {day + 5 * minute + 7, "1D 0H 5M", "1D 5M", "5M 7S", "05:07.000"},
        {65.042f, "0D 0H 1M", "1M", "1M 5S", "01:05.042"},
        {0, "0D 0H 0M", "0M", "0S", "--:--.---"},
        {-3, "0D 0H 0M", "0M", "0S", "--:--.---"},
        {NAN, "0D 0H 0M", "0M", "0S", "--:--.---"},
        {1e30, "0D 0H 0M", "0M", "0S", "--:--.---"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(TimeUtils::TimeToStringDHM(c.seconds), c.all);
        EXPECT_EQ(TimeUtils::TimeToStringDHMHideZero(c.seconds), c.short_);
        EXPECT_EQ(TimeUtils::TimeToStringHMSHideZero(c.seconds), c.countdown);
        EXPECT_EQ(TimeUtils::TimeToStringScore(c.seconds), c.score);
    }
    // The same times now get Korean units, so the locale is looked up at each call.
    LocalizationManager::SelectLocale(LocaleType::KO_KR);
    EXPECT_EQ(TimeUtils::TimeToStringDHM(cases[0].seconds), "1일 2시간 3분");
    EXPECT_EQ(TimeUtils::TimeToStringHMSHideZero(65), "1분 5초");
}

TEST(Lists, HoldEachDistinctValueWhereItFirstAppears) {
    EXPECT_EQ(Distinct(std::vector{3, 1, 3, 2, 1}), (std::vector{3, 1, 2}));
    // Not const, because a filter view can only be walked when it may change: it remembers its
    // first match.
    auto even = std::vector{1, 2, 3, 4} | std::views::filter([](int n) { return n % 2 == 0; });
    EXPECT_EQ(ToList(even), (std::vector{2, 4}));
}

}  // namespace
}  // namespace Orvanta

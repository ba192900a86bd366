// Tests the texts that describe skills and items to players.

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>
#include <regex>

#include "core/Log.h"
#include "data/DataManager.h"
#include "data/ReplaceTable.h"
#include "data/TestTables.h"
#include "data/heroes/HeroData.h"
#include "data/heroes/HeroLevelData.h"
#include "data/items/ItemData.h"
#include "data/localization/LocalizationManager.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillLevelData.h"
#include "data/skills/SkillViewStatData.h"
#include "data/skills/stats/SkillStat.h"
#include "data/skills/stats/StatViewContainer.h"

namespace Orvanta {
namespace {

// Returns a line for each stat, such as "Stunned for 2.5s <color=#85F51A>+0.5</color>".
std::string TextOf(const StatViewContainer& stats) {
    // DiffStatValue is empty where the levels don't differ, which leaves a space at the end of the
    // line, as in "pause 1 \n".
    std::string text;
    for (const SkillViewStatItem& line : stats.UIDataList)
        text += Format("{0} {1} {2}\n", line.StatName, line.StatValue, line.DiffStatValue);
    return text;
}

TEST(SkillStats, AreFormattedByTheExpressionsOfTheirRows) {
    const TestTables tables;
    DataManager::Load();
    const struct {
        // The vector (3, 4, 12) gives 5, the length of its first two parts; the third doesn't
        // count. A radius of 0.25 gives 0.5, but "wide" is no number and leaves its placeholder
        // empty. The whole text is empty if the value is empty, if a placeholder such as [speed]
        // is unknown, or if the expression has no placeholder at all.
        const char *value, *expression, *text;
    } cases[] = {
        {"1.005", "[value]", "1.00"},
        {"1.015", "[value]", "1.02"},
        {"-2.5", "[value]", "-2.5"},
        {"3", "[value][localize:unit_seconds]", "3s"},
        {"abc", "[value] of [value]", "abc of abc"},
        {"(3, 4, 12)", "[value:velocity_to_distance] m", "5 m"},
        {"0.25", "[value:radius_to_diameter]", "0.5"},
        {"wide", "about [value:radius_to_diameter]", "about "},
        {"3", "[localize:no_such_text]", "no_such_text"},
        {"3", "[expression]", "<3>"},
        {"3", "[speed] [value]", ""},
        {"3", "plain", ""},
        {"", "[value]", ""},
    };
    // [expression] stands for the ValueExpression of the stat's own row, so the value 3 turns into
    // "<3>" here.
    const SkillViewStatData row{.ValueExpression = "<[value]>"};
    for (const auto& c : cases)
        EXPECT_EQ(SkillStat(row, "").ParseExpression(c.value, c.expression), c.text) << c.expression;

    // This expression names itself; the result must be an empty text, not an endless recursion.
    const SkillViewStatData circle{.ValueExpression = "[expression]"};
    EXPECT_EQ(SkillStat(circle, "").ParseExpression("3", "[expression]"), "");
}

TEST(SkillStats, ShowHowTwoLevelsDiffer) {
    const TestTables tables;
    DataManager::Load();
    // The tables are replaced after Load, since loading again would bring back the game's rows.
    // Skill 7 leads to 8 by next_id, so the stats of 7 also list those of 8.
    ReplaceTable("Skills",
        "id\tnext_id\tstate_type\tcooldown_done_auto_use\tfullname_key\tdesc_key\tlength\teffect_"
        "ids\tanimation_name\t"
        "icon_path\ticon_color_path\ticon_frame_path\ticon_glow_path\tvideo_path\tskill_recovery_on_hit\n"
        "7\t8\tCombo\tFALSE\t\t\t0\t\t\t\t\t\t\t\t\n8\t0\tNormal\tFALSE\t\t\t0\t\t\t\t\t\t\t\t\n");
    // An empty cell counts as 0: ghost_count goes from nothing to 2 and is shown as "0" and "+2".
    ReplaceTable("SkillsLevelData",
        "skill_id\tparameter\tlevel_1\tlevel_2\tlevel_3\n"
        "7\thit_range_radius\t1.5\t1.75\t1.75\n"
        "7\tbuffs.1.buff_id\t1\t1\t1\n"
        "7\tbuffs.1.buff_duration\t2.5\t3\t3\n"
        "7\tshot_delay\t5\t4.5\t4.5\n"
        "7\tghost_count\t\t2\t2\n"
        "7\trotate_speed\t1\t1\t1\n"
        "8\tshot_delay\t1\t1\t2\n");
    // A row with target_skill_ids holds for those skills only and wins over the general row:
    // shot_delay is "pause" for skill 8 and "delay" for 7. Skill 7 has a rotate_speed too, but its
    // only row is meant for 8, so no line appears.
    ReplaceTable("SkillViewStat",
        "key\tvalue\ttarget_skill_ids\ticon_path\tname_key\tvalue_expression\tlevel_compare_expression\t"
        "negative_on_increase\n"
        "ghost_count\t\t\t\tghosts\t[value]\t[value]\t\n"
        "shot_delay\t\t\t\tdelay\t[value]\t[value]\tTRUE\n"
        "shot_delay\t\t8\t\tpause\t[value]\t[value]\tTRUE\n"
        "rotate_speed\t\t8\t\tonly for others\t[value]\t[value]\t\n"
        "hit_range_radius\t\t\t\treach\t[value:radius_to_diameter] m\t[value:radius_to_diameter]\t\n"
        "buffs\tStun\t\t\tstun\t[value]s\t[expression]\t\n");

    // The difference goes through level_compare_expression: the radius grows by 0.25, which is
    // doubled to "+0.5". With [expression] the new value is shown after an arrow instead. The
    // delay falls by 0.5 and is still green, because its row has negative_on_increase.
    EXPECT_EQ(TextOf({7, 1, 2}),
        "reach 3 m <color=#85F51A>+0.5</color>\n"
        "stun 2.5s <color=#85F51A>→ 3s</color>\n"
        "delay 5 <color=#85F51A>-0.5</color>\n"
        "ghosts 0 <color=#85F51A>+2</color>\n"
        "pause 1 \n");
    // Comparing a level with itself gives values without differences, as ExpectCompleteStats needs
    // at the highest level.
    EXPECT_EQ(TextOf({7, 2, 2}), "reach 3.5 m \nstun 3s \ndelay 4.5 \nghosts 2 \npause 1 \n");
    // For the same reason a pause that grows from 1 to 2 is red.
    EXPECT_EQ(TextOf({8, 2, 3}), "pause 1 <color=#FF0000>+1</color>\n");
}

// Counts the parameters that differ between two levels, except for ids of buffs.
int CountChanges(const Json& lowerLevel, const Json& higherLevel) {
    // A plain value counts as 0 or 1; objects and arrays add up the changes of their parts. From
    // {"a": 1, "b": [2]} to {"a": 1, "b": [3, 4]} there are two: 2 became 3, and 4 had no
    // counterpart.
    if (!higherLevel.is_structured()) return lowerLevel != higherLevel;
    const auto valueBefore = [&](const std::string& name) {
        if (!higherLevel.is_array()) return Json(Member(lowerLevel, name));
        // items() names the elements of an array by their index, as text. An index beyond the
        // lower level's array is compared with null and so counts as changed.
        const size_t index = std::stoul(name);
        return index < lowerLevel.size() ? lowerLevel[index] : Json();
    };
    int changes = 0;
    // Walks through the higher level only, so a parameter that exists just in the lower one isn't
    // counted.
    for (const auto& [name, value] : higherLevel.items())
        if (!name.ends_with("buff_id") && name != "level") changes += CountChanges(valueBefore(name), value);
    return changes;
}

// Checks that the stats show everything that the next level changes, and that no placeholder is left in them.
// Returns how many stats change.
int ExpectCompleteStats(int skillId, int level, int highest) {
    SCOPED_TRACE(Format("skill {0}, level {1}", skillId, level));
    // Without this the pointers to the level's data would be dereferenced below although the level
    // doesn't exist.
    if (DataManager::GetSkillLevelCount(skillId) < level) {
        ADD_FAILURE() << "SkillsLevelData.tsv lacks this level";
        return 0;
    }
    // At the highest level there is no next one, so it is compared with itself.
    const StatViewContainer stats(skillId, level, std::min(level + 1, highest));
    EXPECT_FALSE(stats.UIDataList.empty());
    int shownChanges = 0;
    for (const SkillViewStatItem& line : stats.UIDataList) {
        // A value is a number followed by a unit without digits, brackets, underscores or colons.
        // "2.5s" passes, while a left-over "[value]" or a key such as "unit_seconds" fails.
        EXPECT_TRUE(std::regex_match(line.StatValue, std::regex(R"([0-9.]+[^0-9\[\]{}_:]*)")))
            << line.StatName << ": " << line.StatValue;
        shownChanges += !line.DiffStatValue.empty();
    }
    if (level == highest) return 0;
    int changes = 0;
    // The stats of a skill include those of the skills that follow it, so changes are added up
    // along next_id until it is 0.
    for (int id = skillId; id > 0; id = DataManager::Skills[id].NextId)
        changes += CountChanges(
            *DataManager::GetSkillLevelData(id, level), *DataManager::GetSkillLevelData(id, level + 1));
    EXPECT_GE(shownChanges, changes) << "SkillViewStat.tsv lacks a row\n" << TextOf(stats);
    return shownChanges;
}

// Descriptions must not contain numbers: they would become wrong when the game is balanced.
void ExpectNoNumber(std::string text) {
    // The digit in this Korean term for a double jump belongs to the name and doesn't depend on
    // balancing. Its first occurrence is taken out before the search.
    const std::string airJump = "2단 점프";
    if (const size_t at = text.find(airJump); at != text.npos) text.erase(at, airJump.size());
    EXPECT_FALSE(std::regex_search(text, std::regex(R"([0-9\[\]{}])"))) << text;
}

TEST(SkillStats, OfTheGameShowEveryChangeAtEveryLevel) {
    const TestTables tables;
    DataManager::Load();
    for (const LocaleType locale : {LocaleType::EN_US, LocaleType::KO_KR}) {
        LocalizationManager::SelectLocale(locale);
        for (const HeroData& hero : DataManager::AllHeroes()) {
            // A hero has one row for each level, so the number of rows is the highest level.
            const int highest = int(DataManager::HeroesLevelData[hero.ID].Size());
            for (int level = 1; level <= highest; ++level) ExpectCompleteStats(hero.SkillId, level, highest);
            ExpectNoNumber(DataManager::Skills[hero.SkillId].Desc());
        }
        for (const auto& [id, item] : DataManager::Items) {
            // Here the rows are upgrades, and level 1 needs none: four rows make five levels.
            const int highest = int(DataManager::ItemUpgradeData[item.RarityType].Size()) + 1;
            // Stricter than for heroes: each upgrade of an item must change at least one stat that
            // players see.
            for (int level = 1; level <= highest; ++level)
                EXPECT_TRUE(ExpectCompleteStats(item.SkillID, level, highest) > 0 || level == highest)
                    << item.Name();
            ExpectNoNumber(item.Description());
        }
    }
}

}  // namespace
}  // namespace Orvanta

// Tests what lookups in the tables return if a row is missing or the player changes the language.

#include <gtest/gtest.h>

#include "core/Log.h"
#include "data/DataManager.h"
#include "data/TestTables.h"
#include "data/constants/GamePlayConsts.h"
#include "data/constants/MovementConsts.h"
#include "data/heroes/HeroLevelData.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/MapTitle.h"
#include "data/skills/SkillLevelData.h"

namespace Orvanta {
namespace {

TEST(Lookups, HeroLevelsThatAreNotInTheTableReturnTheHighest) {
    const TestTables tables;
    decltype(DataManager::HeroesLevelData)::Records heroes;
    // The highest level is not added last, so a lookup that just took the last record added would
    // fail here.
    for (const int level : {1, 3, 2}) heroes.Add({.Level = level, .ID = 7});
    DataManager::HeroesLevelData.Replace(heroes);

    // Any level outside the table leads to the highest one, at both ends: 99 gives 3, but so do 0
    // and -5.
    const struct { int asked, found; } cases[] = {{1, 1}, {2, 2}, {3, 3}, {99, 3}, {0, 3}, {-5, 3}};
    for (const auto& c : cases)
        EXPECT_EQ(DataManager::GetHeroLevelData(7, c.asked)->Level, c.found) << c.asked;
    // The highest level only stands in for a missing level, not for a missing hero.
    EXPECT_FALSE(DataManager::GetHeroLevelData(8, 1));
}

TEST(Lookups, SkillsHaveParametersByLevel) {
    TestTables tables;
    // Each row is one parameter, and dots lead into nested values: buffs.1.stats.hp_percent
    // belongs to the stats of the first buff, so lists count from 1. An empty cell leaves the
    // parameter out at that level, which is why level 1 has no second buff and level 2 no
    // explosion_size. The cell '[]' differs from an empty one, as it gives an empty list.
    tables.Write("SkillsLevelData",
        "skill_id\tparameter\tlevel_1\tlevel_2\n"
        "1001\tmove_speed\t12.5\t13\n"
        "1001\tbuffs.1.buff_id\t1\t4\n"
        "1001\tbuffs.1.stats.hp_percent\t\t20\n"
        "1001\tbuffs.2.buff_id\t\t7\n"
        "1001\texplosion_size\t(2, 2, 1)\t\n"
        "1001\tonly_owner\tTRUE\tFALSE\n"
        "5001\tbuffs\t[]\t\n");
    DataManager::Load();
    const struct {
        int skill, level;
        const char* parameters;
    } cases[] = {
        {1001, 1,
            "{'level':1,'move_speed':12.5,'buffs':[{'buff_id':1}],'explosion_size':'(2, 2, 1)',"
            "'only_owner':true}"},
        {1001, 2,
            "{'level':2,'move_speed':13.0,'buffs':[{'buff_id':4,'stats':{'hp_percent':20.0}},{'buff_id':7}],"
            "'only_owner':false}"},
        {5001, 1, "{'level':1,'buffs':[]}"},
    };
    for (const auto& c : cases) {
        std::string parameters = WriteJson(*DataManager::GetSkillLevelData(c.skill, c.level));
        // The expected texts use single quotes to do without escapes, so the quotes of the JSON
        // are changed to match.
        std::replace(parameters.begin(), parameters.end(), '"', '\'');
        EXPECT_EQ(parameters, c.parameters);
    }

    std::string log;
    // Starts after the tables are loaded and the valid lookups are done, so the log has only the
    // lines of the failing ones below. The string is declared first because the lambda refers to
    // it until the redirection ends.
    const LogRedirection capture([&log](LogLevel, std::string_view line) { log.append(line).append(";"); });
    // Level 0 finds nothing and logs nothing, while level 3, for which there is no column, and the
    // unknown skill 9 log a line each.
    EXPECT_FALSE(DataManager::GetSkillLevelData(1001, 0));
    EXPECT_FALSE(DataManager::GetSkillLevelData(1001, 3));
    EXPECT_FALSE(DataManager::GetSkillLevelData(9, 1));
    EXPECT_EQ(log, "Invalid skillLevel: 3;Invalid SkillId: 9;");
}

TEST(Lookups, ConstantsCanBeReadByName) {
    const TestTables tables;
    DataManager::Load();
    EXPECT_EQ(DataManager::GetGamePlayConsts("wire_length"), DataManager::GamePlay->WireLength);
    // An unknown name gives 0, so the comparison above proves something only if the constant
    // itself isn't 0.
    EXPECT_GT(DataManager::GamePlay->WireLength, 0);
    EXPECT_EQ(DataManager::GetGamePlayConsts("rope_length"), 0);
    // The second argument replaces the 0 that an unknown name otherwise gives.
    EXPECT_EQ(DataManager::GetGamePlayConsts("rope_length", 2.5f), 2.5f);
    EXPECT_FALSE(DataManager::GetRankBasedConst(0));
}

TEST(Localization, UsesThePlayersLanguage) {
    TestTables tables;
    tables.Write("LocalizationData", "key\ten_us\tko_kr\nbtn_next\tNext\t다음\nbtn_category\tStages\t\n");
    // No texts are loaded yet, so the key itself comes back.
    EXPECT_EQ(LocalizationManager::Get("btn_next"), "btn_next");
    LocalizationManager::Load();

    EXPECT_EQ(LocalizationManager::Get(" btn_next "), "Next");
    LocalizationManager::SelectLocale(LocaleType::KO_KR);
    EXPECT_EQ(LocalizationManager::Get(LocalizationKey::BTN_NEXT), "다음");
    // The key exists but has no Korean text. The result is then empty, neither the key nor the
    // English text.
    EXPECT_EQ(LocalizationManager::Get("btn_category"), "");
    // Blanks around a key are ignored, but its case matters. This key is unknown and comes back
    // without its blank.
    EXPECT_EQ(LocalizationManager::Get(" BTN_next"), "BTN_next");
    EXPECT_EQ(LocalizationManager::Get(LocalizationKey(103)), "");
}

TEST(Localization, TranslatesTheNamesOfTheGamesOwnMaps) {
    const TestTables tables;
    LocalizationManager::Load();
    EXPECT_EQ(MapTitle("Orvanta", "Last to First"), "Last to First");
    LocalizationManager::SelectLocale(LocaleType::KO_KR);
    EXPECT_EQ(MapTitle("Orvanta", "Last to First"), "꼴찌의 역전");
    // The title alone is not enough: with another first argument the same title stays as it is,
    // and so does a title without a translation.
    EXPECT_EQ(MapTitle("mina", "Last to First"), "Last to First");
    EXPECT_EQ(MapTitle("Orvanta", "Next Year"), "Next Year");
}

}  // namespace
}  // namespace Orvanta

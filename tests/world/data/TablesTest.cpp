/*
 * Checks the game's own tables, and checks that mistakes in tables are found and reported. The
 * first tests read the real files and look for missing rows and texts, partly by searching the
 * source code for keys. The later ones write faulty tables through TestTables and compare what
 * Problems returns, or what DataManager::Load throws. A table that has been read already stays in
 * use until Assets().UnloadUnused() is called, so tests that write a file again have to do that
 * before the next check or load.
 */
#include <gtest/gtest.h>

#include <regex>
#include <set>

#include "assets/Assets.h"
#include "core/Files.h"
#include "data/DataManager.h"
#include "data/TestTables.h"
#include "data/buffs/BuffData.h"
#include "data/constants/GamePlayConsts.h"
#include "data/constants/MovementConsts.h"
#include "data/items/ItemData.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/EditorInfoData.h"
#include "data/modes/ModeType.h"
#include "data/skills/SkillDestructionData.h"
#include "data/skills/SkillViewStatData.h"
#include "data/sounds/SoundData.h"

namespace Orvanta {
namespace {

TEST(Tables, OfTheGameHaveNoMistakes) {
    const TestTables tables;
    // Comes before Load, which throws on wrong values; this way the failure lists the problems
    // first.
    EXPECT_EQ(tables.Problems(), "");
    DataManager::Load();
}

// Returns what the pattern's group matches, anywhere in the text.
std::set<std::string> FindAll(const std::string& text, const char* pattern) {
    // The iterator refers to the expression, so it needs a variable that outlives the loop. The
    // pattern must have a group, as only the first one is collected; the set drops repeated names.
    const std::regex expression(pattern);
    std::set<std::string> names;
    for (std::sregex_iterator found(text.begin(), text.end(), expression), end; found != end; ++found)
        names.insert((*found)[1]);
    return names;
}

// Returns the keys that the code passes as literals, as in `LocalizationManager::Get(isWorn ? "crown_get" :
// "crown_lost")`. Parts of keys are left out: they begin or end with "_", or contain a placeholder.
std::set<std::string> TextsNamedInCode() {
    std::set<std::string> keys;
    // The path is relative, so the tests have to run in the folder that contains src.
    for (const std::string& file : ListFilesBelow("src")) {
        if (!file.ends_with(".cpp") && !file.ends_with(".h")) continue;
        const std::string code = ReadFile("src/" + file), call = "LocalizationManager::Get(";
        for (size_t at = code.find(call); at != code.npos; at = code.find(call, at + 1)) {
            // Starts behind the opening parenthesis with one open and stops behind the one that
            // closes the call. Nested calls in the argument are therefore included, and so are
            // both keys of a conditional.
            size_t end = at + call.size();
            for (int open = 1; open > 0 && end < code.size(); ++end)
                open += (code[end] == '(') - (code[end] == ')');
            // The first and last characters must be lower-case letters or digits, with only word
            // characters between them. That accepts "crown_get" but leaves out "skin_ui_" and any
            // literal with a brace.
            keys.merge(FindAll(code.substr(at, end - at), R"re("([a-z0-9]\w*[a-z0-9])")re"));
        }
    }
    return keys;
}

// Players would see the key in place of a missing text.
TEST(Tables, HaveEveryTextThatTheGameShows) {
    const TestTables tables;
    DataManager::Load();
    std::set<std::string> keys = TextsNamedInCode();
    // Makes sure that the search works: if it found nothing, for instance after Get was renamed,
    // the test would pass without checking the keys in the code.
    EXPECT_TRUE(keys.contains("crown_lost") && keys.contains("error_load"));
    // Enumerators of LocalizationKey stand for keys in lower case.
    for (const std::string_view key : EnumNames<LocalizationKey>()) keys.insert(Lower(key));
    // These keys stand in the table's expressions, as in "[value][localize:unit_seconds]", where
    // the search of the code can't find them.
    for (const SkillViewStatData& stat : *DataManager::SkillViewStat)
        keys.merge(FindAll(stat.ValueExpression, R"(\[localize:(\w+)\])"));
    // The name of a mode's icon also serves as the key of its title, and with "_desc" added as
    // that of its description. All ends the loop and needs no text itself.
    for (int mode = 0; mode < int(ModeType::All); ++mode)
        for (const char* part : {"", "_desc"}) keys.insert(GetModeIconPath(ModeType(mode)) + part);
    for (const std::string& key : keys)
        EXPECT_TRUE(LocalizationManager::Storage.Find(key)) << "LocalizationData.tsv lacks " << key;
}

template <class Kind>
void ExpectAllKinds(const auto& table) {
    for (const std::string_view name : EnumNames<Kind>()) {
        // Names that EnumFromName doesn't turn into a value need no row and are passed over.
        const auto kind = EnumFromName<Kind>(name);
        EXPECT_TRUE(!kind || table.Find(*kind)) << table.File << ".tsv lacks " << name;
    }
}

TEST(Tables, HaveARowForEachKind) {
    const TestTables tables;
    DataManager::Load();
    ExpectAllKinds<RarityType>(DataManager::ItemRarityData);
    ExpectAllKinds<RarityType>(DataManager::ItemUpgradeData);
    ExpectAllKinds<DestructionType>(DataManager::SkillDestructionData);
    ExpectAllKinds<TileType>(DataManager::TileInfoData);
    // A multiset keeps repeated names, so that a sound with two rows is noticed as well as one
    // without any.
    std::multiset<SoundName> sounds;
    for (const auto& [id, sound] : DataManager::Sounds) sounds.insert(sound.Name);
    for (const std::string_view name : EnumNames<SoundName>()) {
        // A name without a value is treated like None, which needs no sound.
        const SoundName sound = EnumFromName<SoundName>(name).value_or(SoundName::None);
        EXPECT_TRUE(sound == SoundName::None || sounds.count(sound) == 1)
            << "Sounds.tsv should have exactly one row with the name " << name;
    }
}

TEST(Tables, AreCheckedForMistakesThatWouldBreakTheGame) {
    const std::string skills =
        "id\tnext_id\tstate_type\tcooldown_done_auto_use\tfullname_key\tdesc_key\tlength\teffect_"
        "ids\tanimation_name\t"
        "icon_path\ticon_color_path\ticon_frame_path\ticon_glow_path\tvideo_path\tskill_"
        "recovery_on_hit\n";
    const std::string shooters =
        "id\tname\teffect_id\tskill_id\tmaterial_body_path\tmaterial_panel_path\tdirection_mode\n";
    std::string combo;
    // Row 200 leads back to row 1, so the chain is a circle of 200 skills. It is longer than the
    // limit of 100, so its length is reported, whereas the short circle 8 > 9 > 8 in the cases
    // below is written out.
    for (int id = 1; id <= 200; ++id) combo += Format("{0}\t{1}\tCombo\tFALSE\t\t\t0\n", id, id % 200 + 1);
    const struct {
        const char* table;
        std::string text;
        const char* problem;
    } cases[] = {
        {"BuffStats", "id\ttype\tvalue\tnote\n",
            "BuffStats.tsv:1: note: nothing reads it, or it is there twice"},
        {"BuffStats", "id\ttype\tvalue\n1\tMaxHp\t5\n1\tMaxHp\t6\n",
            "BuffStats.tsv:3: the key 1 exists already"},
        {"ShopCategoryOrderData", "category\tpriority\nLootBox\t1\n",
            "ShopCategoryOrderData.tsv:1: the column expose is missing"},
        {"ShopLayoutData", "category\tproduct_id\tpriority\nLootBox\t\t1\nLootBox\t\t1\n",
            "ShopLayoutData.tsv:3: is there twice"},
        {"EnvConsts", "key\tvalue\ngravity\t50\n", "EnvConsts.tsv: the row fall_max_speed is missing"},
        {"EnvConsts", "key\tvalue\ngravity\t50\nfall_max_speed\tfast\n",
            "EnvConsts.tsv:3: fall_max_speed: 'fast' is wrong; expected a number"},
        {"GamePlayConsts", "key\tvalue\nwire_lenght\t5\n",
            "GamePlayConsts.tsv:2: wire_lenght: nothing reads it, or it is there twice"},
        {"LocalizationData", "key\ten_us\tko_kr\nbtn_next\tNext\n",
            "LocalizationData.tsv:2: ko_kr: is empty"},
        {"ItemRarityData", "rarity_type\tcooldown\thex_code\nCommon\t1\t#2fb57\nRare\t1\t#2fb57a\n",
            "ItemRarityData.tsv:2: hex_code: '#2fb57' has no colour like #ff8800"},
        {"ProjectileShooterData", shooters + "1\tBolt\t0\t77\t\t\tTwo\n",
            "ProjectileShooterData.tsv:2: skill_id: Skills has no row '77'"},
        {"Skills",
            skills + "7\t8\tCombo\tFALSE\t\t\t0\n8\t9\tCombo\tFALSE\t\t\t0\n9\t8\tCombo\tFALSE\t\t\t0\n",
            "Skills.tsv:4: next_id: leads round in a circle: 8 > 9 > 8"},
        {"Skills", skills + combo, "next_id: more than 100 rows follow one another up to here"},
        {"SkillsLevelData", "skill_id\tparameter\tlevel_1\n1001\ta.b.c.d.e.f.g.h.move_speed\t5\n",
            "SkillsLevelData.tsv:2: a.b.c.d.e.f.g.h.move_speed: has more than 8 steps"},
        {"SkillsLevelData", "skill_id\tparameter\tlevel_1\n1001\tmove_sped\t5\n",
            "SkillsLevelData.tsv:2: move_sped: nothing reads it, or it is there twice"},
        {"SkillsLevelData",
            "skill_id\tparameter\tlevel_1\tlevel_2\n1001\tmove_speed\t5\n1001\tlaunch_delay\t1\t1\n",
            "SkillsLevelData.tsv:2: move_speed: level_2: is empty"},
        {"AnimationData", "id\teffects\n1\t-7\n", "AnimationData.tsv:2: effects: EffectData has no row '-7'"},
        {"SkillsLevelData", "skill_id\tparameter\tlevel_1\n1001\tbuffs.1.buff_id\t999\n",
            "SkillsLevelData.tsv:2: buffs.1.buff_id: Buffs has no row '999'"},
    };
    for (const auto& c : cases) {
        // New for each case, so that the faulty table of one case can't cause problems in the
        // next.
        TestTables tables;
        tables.Write(c.table, c.text);
        // Looks for the problem among others, because a replaced table can cause more of them,
        // such as references to rows that it no longer has.
        EXPECT_NE(tables.Problems().find(c.problem), std::string::npos) << c.problem << "\nis not among\n"
                                                                        << tables.Problems();
    }
}

TEST(Tables, ReportAFileThatNoTableReads) {
    TestTables tables;
    tables.Write("BufStats", "id\n");
    // Compares the whole report: the unknown file must cause this one problem and no other.
    EXPECT_EQ(tables.Problems(), "BufStats.tsv: no table reads it");
}

// Two tables read the skins: one finds them by their hero, the other by their id.
TEST(Tables, ThatShareAFileReportAProblemOnce) {
    TestTables tables;
    const std::string skins = ReadFile("content/tables/CharacterSkinData.tsv");
    // Heroes has no row 99, which is the mistake to be found. The row is appended to the game's
    // file, so that file has to end with a line end.
    tables.Write("CharacterSkinData", skins + "99\t9901\t\t\tCommon\n");
    const std::string problems = tables.Problems(), problem = "hero_id: Heroes has no row '99'";
    EXPECT_TRUE(problems.ends_with(problem)) << problems;
    // The first and the last occurrence are the same, so there is just one. The check above rules
    // out that there is none, in which case both would be npos and equal too.
    EXPECT_EQ(problems.find(problem), problems.rfind(problem)) << problems;
}

TEST(Tables, NeedTheSamePlaceholdersInEachLanguage) {
    TestTables tables;
    const std::string texts = ReadFile("content/tables/LocalizationData.tsv");
    const auto problemsWithKorean = [&](const char* korean) {
        tables.Write("LocalizationData", texts + "of_test\t<b>{0}</b> of {1}\t" + korean + "\n");
        // Needed from the second call on: the table has been read by then, and the new text would
        // go unnoticed.
        Assets().UnloadUnused();
        const std::string all = tables.Problems();
        // Without a problem find returns npos, and substr would throw; min turns that into the end
        // of the text, so the result is empty.
        return all.substr(std::min(all.size(), all.find("ko_kr: ")));
    };
    const char* problem = "ko_kr: its placeholders or its markup differ from those of en_us";
    // The order of the placeholders may differ between languages. What follows must be noticed: a
    // letter O in place of the zero, a brace that isn't closed, and missing markup.
    EXPECT_EQ(problemsWithKorean("{1}개 중 <b>{0}</b>"), "");
    EXPECT_EQ(problemsWithKorean("{1}개 중 <b>{O}</b>"), problem);
    EXPECT_EQ(problemsWithKorean("{1개 중 <b>{0}</b>"), problem);
    EXPECT_EQ(problemsWithKorean("{1}개 중 {0}"), problem);
}

TEST(Tables, AreAllReplacedOrNone) {
    TestTables tables;
    // Before the first Load a search finds nothing, and access to constants throws.
    EXPECT_FALSE(DataManager::Buffs.Find(1));
    EXPECT_THROW((void)DataManager::EnvConsts->Gravity, std::logic_error);

    DataManager::Load();
    EXPECT_EQ(DataManager::Buffs[1].Type, BuffType::Stun);
    EXPECT_THROW(DataManager::Buffs[-1], std::out_of_range);

    // This table is correct, and only BuffStats below is wrong. It shows whether Load takes over
    // the good tables when another one fails.
    tables.Write("EnvConsts", "key\tvalue\ngravity\t1\nfall_max_speed\t1\n");
    tables.Write("BuffStats", "id\ttype\tvalue\n1\tMaxHp\tmuch\n2\tLuck\t5\n");
    Assets().UnloadUnused();
    // Remembered before Load fails, to see that the old value stays.
    const float gravity = DataManager::EnvConsts->Gravity;
    try {
        DataManager::Load();
        ADD_FAILURE() << "expected an exception because of the wrong table";
    } catch (const std::runtime_error& error) {
        // One exception lists the mistakes of both rows; Load doesn't stop at the first.
        const std::string_view text = error.what();
        EXPECT_NE(text.find("BuffStats.tsv:2: value: 'much' is wrong"), text.npos) << text;
        EXPECT_NE(text.find("BuffStats.tsv:3: type: 'Luck' is wrong"), text.npos) << text;
    }
    EXPECT_EQ(DataManager::EnvConsts->Gravity, gravity);
    EXPECT_EQ(DataManager::Buffs[1].Type, BuffType::Stun);

    // Only BuffStats is corrected. The EnvConsts written earlier now take effect, so gravity
    // becomes 1, and the old rows of BuffStats are replaced, not merged: row 1 is gone.
    tables.Write("BuffStats", "id\ttype\tvalue\n3\tMaxHp\t5\n");
    Assets().UnloadUnused();
    DataManager::Load();
    EXPECT_EQ(DataManager::EnvConsts->Gravity, 1);
    EXPECT_FALSE(DataManager::BuffStats.Find(1));
}

}  // namespace
}  // namespace Orvanta

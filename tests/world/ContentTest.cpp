/*
 * Loads the game's content and tables and checks that the names in them lead to something that
 * exists. Tests that need only content enter a GameInstance first, while tests of tables create
 * TestTables and then call DataManager::Load. Some tests expect no problems from the checks of the
 * data, then add bad rows and expect a message for each mistake. Others walk through the tables
 * themselves and compare them with the models, animator states, rewards or skill levels that they
 * refer to.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "animation/AnimatorDefinition.h"
#include "assets/Assets.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "data/CheckFiles.h"
#include "data/CheckRows.h"
#include "data/DataManager.h"
#include "data/TestTables.h"
#include "data/effects/EffectData.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "data/heroes/HeroLevelData.h"
#include "data/items/ItemData.h"
#include "data/maps/CheckMaps.h"
#include "data/maps/ThemeData.h"
#include "data/modes/GameModeSelectionData.h"
#include "data/npcs/HazardData.h"
#include "data/npcs/NpcData.h"
#include "data/rewards/LootBoxContentData.h"
#include "data/rewards/MatchRewardData.h"
#include "data/rewards/RewardData.h"
#include "data/room/RoomData.h"
#include "data/shop/ProductData.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillLevelData.h"
#include "data/sounds/SoundData.h"
#include "data/tables/Sheet.h"
#include "level/theme/UserThemeData.h"
#include "match/launch/GameLauncher.h"
#include "objects/GameObject.h"
#include "objects/SceneContent.h"
#include "objects/templates/Template.h"
#include "show/TileVisual.h"
#include "show/Visual.h"

namespace Orvanta {
namespace {

template <class T>
void LoadEach(std::string_view folder = {}) {
    // Each key has its own try block, and ADD_FAILURE doesn't end the test. So one run reports the
    // broken files together instead of stopping at the first.
    for (const std::string& key : Assets().Keys<T>(folder)) {
        try {
            Assets().Load<T>(key);
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what();
        }
    }
}

// Finds wrong names, types and references in the game's own files.
TEST(Content, HasOnlyValidTemplatesScenesAndAnimators) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    // Templates are only taken from their own folder, while the other two types are searched
    // without naming one.
    LoadEach<Template>("templates");
    LoadEach<SceneContent>();
    LoadEach<AnimatorDefinition>();
}

// Returns the names of the .qml files without folder and ending: 'models/Tree.qml' has its last
// slash at 6 and 15 characters, so 15 - 6 - 5 = 4 characters remain, 'Tree'. Models are known by
// this name alone, whatever folder they are in. The empty name is in the set too, so callers
// accept a model that is left blank.
std::set<std::string> NamesOfModels() {
    std::set<std::string> models{""};  // code sets the model of some templates
    for (const std::string& file : ListFilesBelow(CONTENT_FOLDER "/models"))
        if (file.ends_with(".qml"))
            models.insert(file.substr(file.rfind('/') + 1, file.size() - file.rfind('/') - 5));
    return models;
}

// Without this test, a missing model would only be noticed in the running game.
TEST(Content, ShowsOnlyModelsThatExist) {
    const std::set<std::string> models = NamesOfModels();
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    for (const std::string& key : Assets().Keys<Template>("templates")) {
        // The object is created only to look at its parts and is switched off in the callback.
        // That is why the searches below include inactive parts.
        const GameObject& copy = Assets().Load<Template>(key)->Create(
            nullptr, [](GameObject& prepared) { prepared.SetActive(false); });
        for (const Visual* visual : copy.GetAll<Visual>(Inactive::Include))
            EXPECT_TRUE(models.contains(visual->Asset())) << key << " shows '" << visual->Asset() << "'";
        for (const TileVisual* tile : copy.GetAll<TileVisual>(Inactive::Include))
            EXPECT_TRUE(models.contains(tile->Style())) << key << " is made of '" << tile->Style() << "'";
    }
}

// The tables have to pass unchanged first, or a message below might come from the game's own rows.
// Then each added row brings its mistakes: a misspelt drawing, a stage without a time limit, a
// challenge without a map, and a challenge with a negative time limit.
TEST(Content, ReportsMapsThatCannotBePlayed) {
    const TestTables tables;
    DataManager::Load();
    EXPECT_EQ(Join(CheckMaps(), "\n"), "");

    // The table is copied, extended and put back as a whole with Replace. The other tables below
    // are changed in the same way.
    auto races = *DataManager::Maps;
    races.Add({.ID = 901, .MapName = "Harbuor"});
    DataManager::Maps.Replace(races);
    auto stages = *DataManager::Stages;
    stages.Add({.DocId = "Prologue-91", .MapName = "Harbour"});
    DataManager::Stages.Replace(stages);
    auto endless = *DataManager::ChallengeMaps;
    endless.Add({.DocId = "Endless-91", .TimeLimit = 60});
    // This id was added to Stages above. The row thus has two mistakes, and both must be reported.
    endless.Add({.DocId = "Prologue-91", .MapName = "Harbour", .TimeLimit = -5});
    DataManager::ChallengeMaps.Replace(endless);
    const std::string problems = Join(CheckMaps(), "\n");
    // Each message only has to occur somewhere in the text, so neither the order of the messages
    // nor further ones matter.
    for (const char* problem : {"Maps.tsv: 901: no drawing has the name 'Harbuor'",
             "Stages.tsv: Prologue-91: nobody can run for 0 s",
             "ChallengeMaps.tsv: Endless-91: map_name is empty",
             "ChallengeMaps.tsv: Prologue-91: nobody can run for -5 s",
             "ChallengeMaps.tsv: Prologue-91: Stages has this id too"})
        EXPECT_NE(problems.find(problem), problems.npos) << problem << "\nis not among\n" << problems;
}

// As with the maps, the unchanged tables must pass before bad rows are added. Runner 91 names a
// skin that isn't its own and has no rows in the tables of parries and levels. Item 20091 names a
// skill without levels, and the product has a date and a duration in forms that aren't accepted.
TEST(Content, ReportsRowsThatWouldBreakRacesOrTheShop) {
    const TestTables tables;
    DataManager::Load();
    EXPECT_EQ(Join(CheckRows(), "\n"), "");

    auto heroes = *DataManager::Heroes;
    heroes.Add({.ID = 91, .DefaultSkin = 101});
    DataManager::Heroes.Replace(heroes);
    auto items = *DataManager::Items;
    items.Add({.ID = 20091, .SkillID = 20091});
    DataManager::Items.Replace(items);
    auto products = *DataManager::Products;
    products.Add({.ProductId = "deal_91", .StartTime = "31.1.2030", .RestockDuration = "1 day"});
    DataManager::Products.Replace(products);
    const std::string problems = Join(CheckRows(), "\n");
    for (const char* problem : {"Heroes.tsv: 91: default_skin: 101 is no skin of runner 91",
             "Heroes.tsv: 91: HeroesParryData.tsv has no row '91'",
             "Heroes.tsv: 91: HeroesLevelData.tsv has no levels of runner 91",
             "Items.tsv: 20091: SkillsLevelData.tsv has 0 levels of skill 20091",
             "Products.tsv: deal_91: start_time: '31.1.2030' is wrong",
             "Products.tsv: deal_91: restock_duration: '1 day' is wrong"})
        EXPECT_NE(problems.find(problem), problems.npos) << problem << "\nis not among\n" << problems;
}

// The race and the lobby show the same model for a skin, and each skin has its own.
TEST(Content, HasAModelForEachSkin) {
    const TestTables tables;
    DataManager::Load();
    const std::set<std::string> models = NamesOfModels();
    std::set<std::string> usedModels;
    for (const auto& [id, skin] : DataManager::SkinData) {
        // Adds the id of the skin to failures in this round of the loop, since the checks below
        // don't name it.
        SCOPED_TRACE(Format("CharacterSkinData.tsv: {0}", id));
        GameObject& runner =
            Assets().Load<Template>(skin.AssetPath)->Create(nullptr, [](GameObject& prepared) {
                prepared.SetActive(false);
            });
        // The template of each skin must have a child at this path with a Visual, as the result is
        // used without a check for null.
        EXPECT_EQ(runner.Find("InterpolationRoot/Model")->Get<Visual>()->Asset(), skin.LobbyAssetPath);
        EXPECT_TRUE(models.contains(skin.LobbyAssetPath)) << skin.LobbyAssetPath;
        // The second part of the result is false if the name was already in the set, which means
        // that an earlier skin has the same model.
        EXPECT_TRUE(usedModels.insert(skin.LobbyAssetPath).second) << skin.LobbyAssetPath;
    }
}

// Without this test, a missing file, model or row would only be noticed during a race.
TEST(Content, HasEveryFileAndRowThatTablesName) {
    const TestTables tables;
    DataManager::Load();
    EXPECT_EQ(Join(CheckFiles(), "\n"), "");

    // The first rate is for two runners, so a set of four runners needs three rates. A set without
    // runners fails, because even no rates would give 0 + 1.
    for (const auto& [id, set] : DataManager::RoomSetOptionData)
        EXPECT_EQ(set.PerformanceRates.size() + 1, set.HeroIds.size())
            << "RoomSetOptionData.tsv: " << id
            << " needs a rate for two of its runners, for three, and so on";
    for (const auto& [id, card] : DataManager::GameModeSelectionData) {
        // Going through a table gives pairs of key and row, so the row is the second part.
        const auto hasMode = [mode = card.Mode](const auto& map) { return map.second.ModeType == mode; };
        EXPECT_TRUE(std::ranges::any_of(DataManager::Maps, hasMode))
            << "GameModeSelectionData.tsv: " << id << " is for a mode that has no map in Maps.tsv";
    }

    for (const std::string& theme : Assets().Keys<UserThemeData>()) {
        // Find gives a pointer that is null if there is no such row. The check covers this as well
        // as a sound that exists but isn't music.
        const SoundData* music = DataManager::Sounds.Find(Assets().Load<UserThemeData>(theme)->Music);
        EXPECT_TRUE(music && music->Type == AudioType::Music) << theme << ": its music is none of Sounds.tsv";
    }
    // Places count from 1, and the last place in a full race needs a row too.
    for (int place = 1; place <= GameLauncher::MaxPlayers; ++place)
        EXPECT_TRUE(DataManager::MatchRewards.Find(place)) << "MatchRewards.tsv: no place " << place;

    // A blank name passes the checks of models below, because NamesOfModels contains the empty
    // name.
    const std::set<std::string> models = NamesOfModels();
    for (const auto& [id, theme] : DataManager::ThemeData)
        for (const std::string& landmark : Assets().Load<UserThemeData>(theme.ThemeDataPath)->Landmarks)
            EXPECT_TRUE(models.contains(landmark)) << theme.ThemeDataPath << ": " << landmark;
    for (const auto& [id, creature] : DataManager::NpcBaseData)
        EXPECT_TRUE(models.contains(creature.AssetPath)) << "NpcBaseData.tsv: " << creature.AssetPath;
    for (const auto& [id, shooter] : DataManager::ProjectileShooterData)
        for (const std::string& model : {shooter.MaterialBodyPath, shooter.MaterialPanelPath})
            EXPECT_TRUE(models.contains(model)) << "ProjectileShooterData.tsv: " << model;
    for (const auto& [id, turret] : DataManager::PassingTurretData)
        EXPECT_TRUE(models.contains(turret.MaterialPanelPath))
            << "PassingTurretData.tsv: " << turret.MaterialPanelPath;

    // The empty name lets skills without an animation pass. A skill may name a state of any layer,
    // so the states of the layers go into one set.
    std::set<std::string> states{""};
    for (const auto& layer : Assets().Load<AnimatorDefinition>("animators/runner")->Layers)
        for (const auto& state : layer.States) states.insert(state.Name);
    for (const auto& [id, skill] : DataManager::Skills)
        EXPECT_TRUE(states.contains(skill.AnimationName)) << "Skills.tsv: " << skill.AnimationName;

    // Effects name the part of the runner that they are attached to. One runner is created to look
    // these names up, and an effect without a parent needs no such part.
    GameObject& runner =
        Assets().Load<Template>("templates/runner")->Create(nullptr, [](GameObject& prepared) {
            prepared.SetActive(false);
        });
    for (const auto& [id, effect] : DataManager::EffectData)
        EXPECT_TRUE(effect.ParentName.empty() || runner.FindBelow(effect.ParentName))
            << "EffectData.tsv: " << effect.ParentName;
}

// Boxes and the shop must offer each item, each runner that has to be unlocked, and each skin except the
// default ones. ContentId is the id of the item, runner or skin.
TEST(Content, CanAllBeWonAndBought) {
    const TestTables tables;
    DataManager::Load();
    // Ids of items, runners and skins share these sets. They must therefore differ between the
    // three kinds, or one would count as offered because of another.
    std::set<int> won, bought;
    for (const LootBoxContentData& row : *DataManager::LootBoxContentData)
        won.insert(DataManager::RewardData[row.RewardId].ContentId);
    // Starts from the places in the shop, so a product that has no place there doesn't count as a
    // way to buy its rewards.
    for (const ShopLayoutData& place : *DataManager::ShopLayoutData)
        for (const std::string& reward : DataManager::Products[place.ProductId].RewardIds)
            bought.insert(DataManager::RewardData[reward].ContentId);
    const auto expect = [&](int id, const std::string& name) {
        EXPECT_TRUE(won.contains(id)) << "LootBoxContentData.tsv: no box has " << name;
        EXPECT_TRUE(bought.contains(id)) << "ShopLayoutData.tsv: no product there brings " << name;
    };
    for (const auto& [id, item] : DataManager::Items) expect(id, item.Name());
    // Filled by the loop over the runners, which has to come before the loop over the skins.
    // Otherwise default skins would be demanded from boxes and the shop as well.
    std::set<int> defaultSkins;  // skins that come with their runners
    for (const HeroData& hero : DataManager::AllHeroes()) {
        defaultSkins.insert(hero.DefaultSkin);
        // A runner with a cost of 0 doesn't have to be unlocked, so nothing needs to offer it.
        if (hero.UnlockCardCost > 0) expect(hero.ID, hero.FullName());
    }
    for (const auto& [id, skin] : DataManager::SkinData)
        if (!defaultSkins.contains(id)) expect(id, skin.NameKey);
}

// Returns the sum of all numbers with this name in the JSON value, at any depth.
double SumOf(const std::string& parameter, const Json& in) {
    double sum = 0;
    // In an array, items() gives the index as the name. With 'target_damage', {"target_damage": 5,
    // "hits": [{"target_damage": 3}]} gives 8, but the number in {"target_damage": [5]} has the
    // name '0' and isn't counted.
    for (const auto& [name, value] : in.items()) {
        if (value.is_structured()) sum += SumOf(parameter, value);
        if (value.is_number() && name == parameter) sum += value.get<double>();
    }
    return sum;
}
// Adds up the parameter over a skill and those that follow it through NextId, since an upgrade may
// improve a later part of the chain. The chain must end with the id 0, or the loop wouldn't end.
// Skills without levels have no parameters to read and are skipped.
double SumOf(const std::string& parameter, int skill, int level) {
    double sum = 0;
    for (; skill; skill = DataManager::Skills[skill].NextId)
        if (DataManager::GetSkillLevelCount(skill) > 0)
            sum += SumOf(parameter, DataManager::GetSkillParameters(skill, level));
    return sum;
}

// At a level whose description promises an improvement, one of the promised parameters must grow by more than
// at the level before.
TEST(Content, ImprovesSkillsAsTheirUpgradesPromise) {
    const TestTables tables;
    DataManager::Load();
    // Maps the key of a description to the parameters that may keep its promise. One that grows is
    // enough. A new key in HeroesLevelData needs an entry here. Because the values are sums, an
    // additional buff raises 'buff_id' by its own id.
    const std::map<std::string, std::vector<std::string>> promises = {
        {"skill_upgrade_faster_dash", {"boost_speed"}},
        {"skill_upgrade_higher_toss", {"target_airborne_speed"}},
        {"skill_upgrade_unstoppable", {"owner_buff_duration"}},
        {"skill_upgrade_longer", {"owner_buff_duration", "buff_duration"}},
        {"skill_upgrade_tougher", {"buff_id"}},  // it has one more buff
        {"skill_upgrade_hotter", {"target_damage"}},
        {"skill_upgrade_wider", {"effect_scale", "hit_range_radius", "move_speed"}},
        {"skill_upgrade_longer_vanishing", {"owner_buff_duration"}},
        {"skill_upgrade_more_ghosts", {"ghost_count"}},
    };
    for (const auto& [id, hero] : DataManager::Heroes)
        for (const auto& [number, level] : DataManager::HeroesLevelData[id]) {
            const std::string& promise = level.SkillUpgradeDescriptionKey;
            // A level has either both a star and a description or neither of them.
            EXPECT_EQ(promise.empty(), !level.SkillUpgradeStar) << hero.FullName() << ", level " << number;
            if (promise.empty()) continue;
            // Ends the test for an unknown key, because at() below would throw without saying what
            // to add.
            ASSERT_TRUE(promises.contains(promise)) << "which parameters are '" << promise << "'?";
            const auto grows = [skill = hero.SkillId, number](const std::string& parameter) {
                const double twoLevelsBefore = SumOf(parameter, skill, number - 2),
                             levelBefore = SumOf(parameter, skill, number - 1),
                             thisLevel = SumOf(parameter, skill, number);
                // Compares two steps of growth. The values 10, 11 and 13 pass, as 2 is more than
                // 1, but 10, 11 and 12 fail, as the usual growth is no improvement. The small
                // margin keeps rounding errors from counting as growth.
                return thisLevel - levelBefore > levelBefore - twoLevelsBefore + 1e-6;
            };
            EXPECT_TRUE(std::ranges::any_of(promises.at(promise), grows))
                << hero.FullName() << ", level " << number << ": " << promise;
        }
}

// An author who changes a table may name a file that doesn't exist.
TEST(Content, ReportsMissingFilesThatTablesName) {
    TestTables tables;
    // Replaces the table before Load reads it. The bad row is the second line of the text, hence
    // the 2 in the message.
    tables.Write("EffectUIData", "id\tpath\tlife_time\tparticle_scale\n1\tui/short\t1\t(1, 1, 1)\n");
    DataManager::Load();
    // Must end the test if the number is wrong, because the next check reads the first problem.
    ASSERT_EQ(DataManager::Problems().size(), 1);
    EXPECT_TRUE(DataManager::Problems()[0].ends_with(
        "EffectUIData.tsv:2: 1: there is no file content/pictures/ui/short"))
        << DataManager::Problems()[0];
}

}  // namespace
}  // namespace Orvanta

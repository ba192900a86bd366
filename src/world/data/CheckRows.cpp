/*
 * Compares rows that belong together in different tables, and tests the times that products store
 * as text. Each check appends its messages to one shared list, so a bad row doesn't hide problems
 * of later rows. The lookups read the tables in DataManager directly, so these must be loaded
 * before CheckRows runs.
 */
#include "data/CheckRows.h"

#include <time.h>

#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "data/heroes/HeroLevelData.h"
#include "data/heroes/HeroParryData.h"
#include "data/items/ItemData.h"
#include "data/shop/ProductData.h"
#include "data/skills/SkillLevelData.h"
#include "data/tables/RowLocation.h"
#include "foundations/Numbers.h"

namespace Orvanta {

namespace {

using Problems = std::vector<std::string>;

void CheckHero(const HeroData& hero, Problems& problems) {
    const auto report = [&](const std::string& problem) {
        problems.push_back(Format("{0}: {1}", RowLocation("Heroes", hero.ID), problem));
    };
    const CharacterSkinData* skin = DataManager::GetSkin(hero.DefaultSkin);
    // An existing skin isn't enough: if runner 3 names a skin whose HeroId is 5, that is a problem
    // too.
    if (!skin || skin->HeroId != hero.ID)
        report(Format("default_skin: {0} is no skin of runner {1} in CharacterSkinData.tsv", hero.DefaultSkin,
            hero.ID));
    if (!DataManager::HeroesParryData.Find(hero.ID))
        report(Format("HeroesParryData.tsv has no row '{0}'", hero.ID));

    const auto* levels = DataManager::HeroesLevelData.Find(hero.ID);
    // Ends the check here, because without levels there is no count to compare with the skill's.
    if (!levels) return report(Format("HeroesLevelData.tsv has no levels of runner {0}", hero.ID));
    const int heroLevelCount = int(levels->Size());
    const int skillLevelCount = DataManager::GetSkillLevelCount(hero.SkillId);
    // A skill may have more levels than its runner, but not fewer: with 10 runner levels, 12 skill
    // levels pass and 9 are reported.
    if (skillLevelCount < heroLevelCount)
        report(Format("SkillsLevelData.tsv has {0} levels of skill {1}, but the runner has {2}",
            skillLevelCount, hero.SkillId, heroLevelCount));
}

void CheckItem(const ItemData& item, Problems& problems) {
    const auto* upgrades = DataManager::ItemUpgradeData.Find(item.RarityType);
    const int upgradeCount = upgrades ? int(upgrades->Size()) : 0;
    // An item has its first level without any upgrade, and each upgrade row of its rarity adds
    // one. With 4 upgrades, its skill needs at least 5 levels; with no upgrade rows, 1 is enough.
    const int itemLevelCount = 1 + upgradeCount;
    const int skillLevelCount = DataManager::GetSkillLevelCount(item.SkillID);
    if (skillLevelCount < itemLevelCount)
        problems.push_back(
            Format("{0}: SkillsLevelData.tsv has {1} levels of skill {2}, but the item has {3}",
                RowLocation("Items", item.ID), skillLevelCount, item.SkillID, itemLevelCount));
}

bool IsTimeOrEmpty(const std::string& cell) {
    if (cell.empty()) return true;
    tm time{};
    // strptime doesn't look at what follows the seconds, so the final Z needs its own test.
    // Without it, "2030-01-31T12:00:00" would pass.
    const bool startsWithTime = strptime(cell.c_str(), "%Y-%m-%dT%H:%M:%S", &time) != nullptr;
    return startsWithTime && cell.ends_with('Z');
}
bool IsDurationOrEmpty(const std::string& cell) {
    if (cell.empty()) return true;
    // The cell isn't empty here, so the subtraction can't wrap around. "86400s" leaves "86400" to
    // parse.
    const std::string number = cell.substr(0, cell.size() - 1);
    return cell.ends_with('s') && ParseNumber<double>(number);
}

void CheckTimes(const ProductData& product, Problems& problems) {
    const auto report = [&](const char* column, const std::string& cell, const char* example) {
        problems.push_back(Format("{0}: {1}: '{2}' is wrong; expected something like {3}",
            RowLocation("Products", product.ProductId), column, cell, example));
    };
    const auto expectTime = [&](const char* column, const std::string& cell) {
        if (!IsTimeOrEmpty(cell)) report(column, cell, "2030-01-31T12:00:00Z");
    };
    const auto expectDuration = [&](const char* column, const std::string& cell) {
        if (!IsDurationOrEmpty(cell)) report(column, cell, "86400s");
    };
    expectTime("start_time", product.StartTime);
    expectTime("end_time", product.EndTime);
    expectDuration("restock_duration", product.RestockDuration);
    expectDuration("sale_duration", product.SaleDuration);
}

}  // namespace

std::vector<std::string> CheckRows() {
    Problems problems;
    for (const auto& [id, hero] : DataManager::Heroes) CheckHero(hero, problems);
    for (const auto& [id, item] : DataManager::Items) CheckItem(item, problems);
    for (const auto& [id, product] : DataManager::Products) CheckTimes(product, problems);
    return problems;
}

}  // namespace Orvanta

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
    if (!skin || skin->HeroId != hero.ID)
        report(Format("default_skin: {0} is no skin of runner {1} in CharacterSkinData.tsv", hero.DefaultSkin,
            hero.ID));
    if (!DataManager::HeroesParryData.Find(hero.ID))
        report(Format("HeroesParryData.tsv has no row '{0}'", hero.ID));

    const auto* levels = DataManager::HeroesLevelData.Find(hero.ID);
    if (!levels) return report(Format("HeroesLevelData.tsv has no levels of runner {0}", hero.ID));
    const int heroLevels = int(levels->Size()), skillLevels = DataManager::GetSkillLevels(hero.SkillId);
    if (skillLevels < heroLevels)
        report(Format("SkillsLevelData.tsv has {0} levels of skill {1}, and the runner {2}", skillLevels,
            hero.SkillId, heroLevels));
}

void CheckItem(const ItemData& item, Problems& problems) {
    const auto* upgrades = DataManager::ItemUpgradeData.Find(item.RarityType);
    const int itemLevels = 1 + (upgrades ? int(upgrades->Size()) : 0);
    const int skillLevels = DataManager::GetSkillLevels(item.SkillID);
    if (skillLevels < itemLevels)
        problems.push_back(Format("{0}: SkillsLevelData.tsv has {1} levels of skill {2}, and the item {3}",
            RowLocation("Items", item.ID), skillLevels, item.SkillID, itemLevels));
}

bool IsTime(const std::string& cell) {
    tm time{};
    const char* end = strptime(cell.c_str(), "%Y-%m-%dT%H:%M:%S", &time);
    return cell.empty() || (end && cell.ends_with('Z'));
}
bool IsDuration(const std::string& cell) {
    return cell.empty() || (cell.ends_with('s') && ParseNumber<double>(cell.substr(0, cell.size() - 1)));
}

void CheckTimes(const ProductData& product, Problems& problems) {
    const auto expect = [&](bool isValid, const char* column, const std::string& cell, const char* example) {
        if (!isValid)
            problems.push_back(Format("{0}: {1}: '{2}' is wrong; expected something like {3}",
                RowLocation("Products", product.ProductId), column, cell, example));
    };
    constexpr const char *time = "2030-01-31T12:00:00Z", *duration = "86400s";
    expect(IsTime(product.StartTime), "start_time", product.StartTime, time);
    expect(IsTime(product.EndTime), "end_time", product.EndTime, time);
    expect(IsDuration(product.RestockDuration), "restock_duration", product.RestockDuration, duration);
    expect(IsDuration(product.SaleDuration), "sale_duration", product.SaleDuration, duration);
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

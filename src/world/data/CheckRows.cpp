#include "data/CheckRows.h"

#include <time.h>

#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "data/heroes/HeroLevelData.h"
#include "data/heroes/HeroParryData.h"
#include "data/items/ItemData.h"
#include "data/shop/ProductData.h"
#include "data/skills/SkillLevelData.h"
#include "data/tables/PlaceOf.h"
#include "foundations/Numbers.h"

namespace Orvanta {

namespace {

using Problems = std::vector<std::string>;

void CheckHeroes(Problems& problems) {
    for (const auto& [id, hero] : DataManager::Heroes) {
        const auto report = [&, id = id](const std::string& problem) {
            problems.push_back(Format("{0}: {1}", PlaceOf("Heroes", id), problem));
        };
        const CharacterSkinData* skin = DataManager::GetSkin(hero.DefaultSkin);
        if (!skin || skin->HeroId != id)
            report(Format(
                "default_skin: {0} is no skin of runner {1} in CharacterSkinData.tsv", hero.DefaultSkin, id));
        if (!DataManager::HeroesParryData.Find(id))
            report(Format("HeroesParryData.tsv has no row '{0}'", id));
        const auto* levels = DataManager::HeroesLevelData.Find(id);
        if (!levels)
            report(Format("HeroesLevelData.tsv has no levels of runner {0}", id));
        else if (const int skill = DataManager::GetSkillLevels(hero.SkillId); skill < int(levels->Size()))
            report(Format("SkillsLevelData.tsv has {0} levels of skill {1}, and the runner {2}", skill,
                hero.SkillId, levels->Size()));
    }
}

void CheckItems(Problems& problems) {
    for (const auto& [id, item] : DataManager::Items) {
        const auto* upgrades = DataManager::ItemUpgradeData.Find(item.RarityType);
        const int levels = 1 + (upgrades ? int(upgrades->Size()) : 0),
                  known = DataManager::GetSkillLevels(item.SkillID);
        if (known < levels)
            problems.push_back(
                Format("{0}: SkillsLevelData.tsv has {1} levels of skill {2}, and the item {3}",
                    PlaceOf("Items", id), known, item.SkillID, levels));
    }
}

bool IsTime(const std::string& cell) {
    tm time{};
    const char* end = strptime(cell.c_str(), "%Y-%m-%dT%H:%M:%S", &time);
    return cell.empty() || (end && cell.ends_with('Z'));
}
bool IsDuration(const std::string& cell) {
    return cell.empty() || (cell.ends_with('s') && ParseNumber<double>(cell.substr(0, cell.size() - 1)));
}

void CheckTimesOfShop(Problems& problems) {
    for (const auto& [id, product] : DataManager::Products) {
        const auto expect = [&, id = id](
                                bool isRight, const char* column, const std::string& cell, const char* like) {
            if (!isRight)
                problems.push_back(Format("{0}: {1}: '{2}' is wrong; expected something like {3}",
                    PlaceOf("Products", id), column, cell, like));
        };
        constexpr const char *time = "2030-01-31T12:00:00Z", *duration = "86400s";
        expect(IsTime(product.StartTime), "start_time", product.StartTime, time);
        expect(IsTime(product.EndTime), "end_time", product.EndTime, time);
        expect(IsDuration(product.RestockDuration), "restock_duration", product.RestockDuration, duration);
        expect(IsDuration(product.SaleDuration), "sale_duration", product.SaleDuration, duration);
    }
}

}  // namespace

std::vector<std::string> CheckRows() {
    Problems problems;
    CheckHeroes(problems);
    CheckItems(problems);
    CheckTimesOfShop(problems);
    return problems;
}

}  // namespace Orvanta

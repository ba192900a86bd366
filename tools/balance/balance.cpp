// Lets bots play matches in which only their heroes differ, and prints statistics about how good the races
// are:
//
//     balance                        600 matches, on all maps on which players can race
//     balance 50 --map Canyon --seed 7
//     balance 5000 --items           each runner only gets items of a single kind, whatever the boxes contain
//     balance 400 --item 20026       like --items, and one runner in each match always has this item
//     balance 200 --tier Pro1        a player who never misses in seat 0, against the bots of this tier in BotTiers.tsv
//     balance 200 --map "Broken Bridge" --idle       seat 0 stands still, and shouldn't win
//
// The first table describes the course of the races. The next ones list the positions where runners get stuck
// or die. Then come the heroes and items with the share of their matches that they won, for which 25 % is the
// average. A hero or item that differs by 10 % or more is too strong or too weak; with fewer than 300
// matches, 5 % can be chance. The times from checkpoint to checkpoint show where on a map a hero wins or
// loses.

#include <algorithm>
#include <cstdio>
#include <cstdlib>

#include "Observer.h"
#include "PlayAll.h"
#include "Program.h"
#include "agents/bots/BotController.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemData.h"
#include "data/maps/ThemeData.h"
#include "loop/Frame.h"
#include "match/launch/PlayMatch.h"
#include "match/players/AgentManager.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"

using namespace Orvanta;

namespace {

struct Settings {
    int Matches = 600;
    uint64_t FirstSeed = 1;
    std::vector<std::string> Maps;
    bool HasOneItemEach = false;
    int Item = 0;  // one runner always has this item, if it isn't 0
    bool HasIdler = false;
    std::optional<TierType> Tier;
};

BotTierConfig EqualBots() {
    using enum BotDifficultyType;
    return {.Tier = TierType::Pro1,
        .Difficulties = {Normal, Normal, Normal},
        .ButtonSkipChances = {0, 0, 0},
        .RunnerLevelMin = 1,
        .RunnerLevelMax = 1};
}

void DisableBot(PlayerRef player) {
    if (OVHeroController* runner = AgentManager::Get(player))
        runner->Object().Get<BotController>()->SetEnabled(false);
}

void Play(const Settings& settings, int number, Figures& figures) {
    const FreshGame game;
    MatchChoice choice;
    choice.Map = settings.Maps[size_t(number) % settings.Maps.size()];
    choice.Seed = settings.FirstSeed + uint64_t(number);
    choice.Bots = settings.Tier ? DataManager::BotTiers[*settings.Tier] : EqualBots();
    choice.Autoplay = true;
    Observer observer(choice.Map, figures);
    if (settings.HasOneItemEach) observer.GiveOneItemEach(*choice.Seed, settings.Item);
    const auto match = PlayMatch(choice, settings.Tier ? SessionMode::Single : SessionMode::Server, nullptr);
    while (!match.Done()) {
        RunFrame(1. / 60);
        if (settings.HasIdler) DisableBot(PlayerRef::FromId(0));
        observer.Update();
    }
    observer.AddResult(match.Result());
}

// ------------------------------------------------------------------------------------------- the report

void PrintCourseOfRaces(const Figures& figures, const std::vector<std::string>& maps) {
    std::printf("%-36s %7s", "", "all");
    for (const std::string& map : maps) std::printf(" %11s", map.c_str());
    for (const ReportRow& row : ReportRows) {
        std::printf("\n%-36s %7.*f", row.Name, row.Digits, figures.Average(row.Name));
        for (const std::string& map : maps)
            std::printf(" %11.*f", row.Digits, figures.Average(std::string(row.Name) + '@' + map));
    }
    std::printf("\n");
}

// A hero who wins on all maps is too strong. A hero who wins on one map only fits that map well.
void PrintHeroes(const Figures& figures, const std::vector<std::string>& maps) {
    std::printf("\n%-36s %7s", "Heroes won, %", "all");
    for (const std::string& map : maps) std::printf(" %11s", map.c_str());
    for (const HeroData& hero : DataManager::AllHeroes()) {
        const std::string name = "hero " + hero.FullName();
        std::printf("\n%-36s %7.0f", hero.FullName().c_str(), figures.Average(name));
        for (const std::string& map : maps) std::printf(" %11.0f", figures.Average(name + '@' + map));
    }
    std::printf("\n");
}

// Prints the seconds from checkpoint to checkpoint, which show where on a map a hero wins or loses.
void PrintLegs(const Figures& figures, const std::string& map) {
    std::printf("\n%-36s", Format("{0}, seconds to checkpoint", map).c_str());
    for (const HeroData& hero : DataManager::AllHeroes()) std::printf(" %7s", hero.FullName().c_str());
    const std::string leg = "leg " + map + ' ';
    for (int to = 1; figures.Average(leg + std::to_string(to)) > 0; ++to) {
        std::printf("\n%-36d", to);
        for (const HeroData& hero : DataManager::AllHeroes())
            std::printf(" %7.2f", figures.Average(Format("{0}{1} {2}", leg, to, hero.FullName())));
    }
    std::printf("\n");
}

enum class Value { Total, Percentage };

// Prints the sums whose names start with `group`, the highest first.
void PrintList(
    const Figures& figures, const char* title, const std::string& group, Value value, size_t maxRows) {
    const bool isPercentage = value == Value::Percentage;
    std::vector<std::pair<std::string, Figures::Sum>> rows;
    for (const auto& [name, sum] : figures.All)
        if (name.starts_with(group)) rows.emplace_back(name.substr(group.size()), sum);
    if (rows.empty()) return;
    std::ranges::sort(rows, std::greater(), [&](const auto& row) {
        return isPercentage ? row.second.Total / row.second.Count : row.second.Total;
    });
    if (rows.size() > maxRows) rows.resize(maxRows);
    std::printf("\n%s\n", title);
    for (const auto& [name, sum] : rows)
        std::printf("%-36s %7.0f  of %.0f\n", name.c_str(), sum.Total / (isPercentage ? sum.Count / 100 : 1),
            sum.Count);
}

Settings ParseOptions(std::vector<std::string> options) {
    Settings settings;
    settings.Matches = ExtractCount(options, settings.Matches);
    settings.HasOneItemEach = std::erase(options, "--items") > 0;
    settings.HasIdler = std::erase(options, "--idle") > 0;
    if (const auto tier = std::ranges::find(options, "--tier"); tier != options.end()) {
        if (tier + 1 == options.end()) throw std::runtime_error("--tier needs a row of BotTiers.tsv");
        for (const auto& [type, row] : DataManager::BotTiers)
            if (EnumName(type) == tier[1]) settings.Tier = type;
        if (!settings.Tier) throw std::runtime_error(Format("BotTiers.tsv has no '{0}'", tier[1]));
        options.erase(tier, tier + 2);
    }
    if (const auto item = std::ranges::find(options, "--item"); item != options.end()) {
        if (item + 1 != options.end()) settings.Item = std::atoi(item[1].c_str());
        if (!DataManager::Items.Find(settings.Item))
            throw std::runtime_error("--item needs a row of Items.tsv");
        settings.HasOneItemEach = true;
        options.erase(item, item + 2);
    }
    const bool isAnyMap = std::ranges::find(options, "--map") == options.end();
    const MatchChoice choice = MatchChoice::TakeOptions(options);
    if (!options.empty()) throw std::runtime_error(Format("Not understood: {0}", options[0]));
    settings.FirstSeed = choice.Seed.value_or(1);
    if (!isAnyMap) settings.Maps = {choice.Map};
    for (const auto& [id, map] : DataManager::Maps)
        if (isAnyMap && map.ModeType == ModeType::Main) settings.Maps.push_back(map.MapName);
    return settings;
}

void Run(std::vector<std::string> options) {
    const Settings settings = ParseOptions(std::move(options));
    const Figures figures =
        PlayAll(settings.Matches, [&settings](int number, Figures& sum) { Play(settings, number, sum); });
    PrintCourseOfRaces(figures, settings.Maps);
    PrintList(figures, "Where runners were stuck, seconds", "stuck ", Value::Total, 20);
    PrintList(figures, "Where runners died, times", "gone ", Value::Total, 20);
    PrintList(figures, "Seats won, %", "seat ", Value::Percentage, 4);
    PrintHeroes(figures, settings.Maps);
    for (const std::string& map : settings.Maps) PrintLegs(figures, map);
    PrintList(figures, "Won with only this item, %", "item ", Value::Percentage, 100);
}

}  // namespace

int main(int count, char** arguments) {
    return RunProgram(count, arguments, Run);
}

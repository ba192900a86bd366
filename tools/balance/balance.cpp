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

struct Order {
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

void KeepStill(PlayerRef player) {
    if (OVHeroController* runner = AgentManager::Get(player))
        runner->Object().Get<BotController>()->SetEnabled(false);
}

void Play(const Order& order, int number, Figures& figures) {
    const FreshGame game;
    MatchChoice choice;
    choice.Map = order.Maps[size_t(number) % order.Maps.size()];
    choice.Seed = order.FirstSeed + uint64_t(number);
    choice.Bots = order.Tier ? DataManager::BotTiers[*order.Tier] : EqualBots();
    choice.Autoplay = true;
    Observer observer(choice.Map, figures);
    if (order.HasOneItemEach) observer.GiveOneItemEach(*choice.Seed, order.Item);
    const auto match = PlayMatch(choice, order.Tier ? SessionMode::Single : SessionMode::Server, nullptr);
    while (!match.Done()) {
        RunFrame(1. / 60);
        if (order.HasIdler) KeepStill(PlayerRef::FromId(0));
        observer.Look();
    }
    observer.Count(match.Result());
}

// ------------------------------------------------------------------------------------------- the report

void PrintFeel(const Figures& figures, const std::vector<std::string>& maps) {
    std::printf("%-36s %7s", "", "all");
    for (const std::string& map : maps) std::printf(" %11s", map.c_str());
    for (const Figure& figure : AllFigures) {
        std::printf("\n%-36s %7.*f", figure.Name, figure.Digits, figures.Of(figure.Name));
        for (const std::string& map : maps)
            std::printf(" %11.*f", figure.Digits, figures.Of(std::string(figure.Name) + '@' + map));
    }
    std::printf("\n");
}

// A hero who wins on all maps is too strong. A hero who wins on one map only fits that map well.
void PrintHeroes(const Figures& figures, const std::vector<std::string>& maps) {
    std::printf("\n%-36s %7s", "Heroes won, %", "all");
    for (const std::string& map : maps) std::printf(" %11s", map.c_str());
    for (const HeroData& hero : DataManager::AllHeroes()) {
        const std::string name = "hero " + hero.FullName();
        std::printf("\n%-36s %7.0f", hero.FullName().c_str(), figures.Of(name));
        for (const std::string& map : maps) std::printf(" %11.0f", figures.Of(name + '@' + map));
    }
    std::printf("\n");
}

// Prints the seconds from checkpoint to checkpoint, which show where on a map a hero wins or loses.
void PrintLegs(const Figures& figures, const std::string& map) {
    std::printf("\n%-36s", Format("{0}, seconds to checkpoint", map).c_str());
    for (const HeroData& hero : DataManager::AllHeroes()) std::printf(" %7s", hero.FullName().c_str());
    const std::string leg = "leg " + map + ' ';
    for (int to = 1; figures.Of(leg + std::to_string(to)) > 0; ++to) {
        std::printf("\n%-36d", to);
        for (const HeroData& hero : DataManager::AllHeroes())
            std::printf(" %7.2f", figures.Of(Format("{0}{1} {2}", leg, to, hero.FullName())));
    }
    std::printf("\n");
}

void PrintList(
    const Figures& figures, const char* title, const std::string& group, bool isShare, size_t most) {
    std::vector<std::pair<std::string, Figures::Sum>> rows;
    for (const auto& [name, sum] : figures.All)
        if (name.starts_with(group)) rows.emplace_back(name.substr(group.size()), sum);
    if (rows.empty()) return;
    std::ranges::sort(rows, std::greater(),
        [&](const auto& row) { return isShare ? row.second.Total / row.second.Count : row.second.Total; });
    if (rows.size() > most) rows.resize(most);
    std::printf("\n%s\n", title);
    for (const auto& [name, sum] : rows)
        std::printf(
            "%-36s %7.0f  of %.0f\n", name.c_str(), sum.Total / (isShare ? sum.Count / 100 : 1), sum.Count);
}

Order Read(std::vector<std::string> options) {
    Order order;
    order.Matches = TakeCount(options, order.Matches);
    order.HasOneItemEach = std::erase(options, "--items") > 0;
    order.HasIdler = std::erase(options, "--idle") > 0;
    if (const auto tier = std::ranges::find(options, "--tier"); tier != options.end()) {
        if (tier + 1 == options.end()) throw std::runtime_error("--tier needs a row of BotTiers.tsv");
        for (const auto& [type, row] : DataManager::BotTiers)
            if (EnumName(type) == tier[1]) order.Tier = type;
        if (!order.Tier) throw std::runtime_error(Format("BotTiers.tsv has no '{0}'", tier[1]));
        options.erase(tier, tier + 2);
    }
    if (const auto item = std::ranges::find(options, "--item"); item != options.end()) {
        if (item + 1 != options.end()) order.Item = std::atoi(item[1].c_str());
        if (!DataManager::Items.Find(order.Item)) throw std::runtime_error("--item needs a row of Items.tsv");
        order.HasOneItemEach = true;
        options.erase(item, item + 2);
    }
    const bool isAnyMap = std::ranges::find(options, "--map") == options.end();
    const MatchChoice choice = MatchChoice::TakeOptions(options);
    if (!options.empty()) throw std::runtime_error(Format("Not understood: {0}", options[0]));
    order.FirstSeed = choice.Seed.value_or(1);
    if (!isAnyMap) order.Maps = {choice.Map};
    for (const auto& [id, map] : DataManager::Maps)
        if (isAnyMap && map.ModeType == ModeType::Main) order.Maps.push_back(map.MapName);
    return order;
}

void Run(std::vector<std::string> options) {
    const Order order = Read(std::move(options));
    const Figures figures =
        PlayAll(order.Matches, [&order](int number, Figures& sum) { Play(order, number, sum); });
    PrintFeel(figures, order.Maps);
    PrintList(figures, "Lost where somebody stood for 2 s, seconds", "stuck ", false, 20);
    PrintList(figures, "Died there, times", "gone ", false, 20);
    PrintList(figures, "Seats won, %", "seat ", true, 4);
    PrintHeroes(figures, order.Maps);
    for (const std::string& map : order.Maps) PrintLegs(figures, map);
    PrintList(figures, "With one item only won, %", "item ", true, 100);
}

}  // namespace

int main(int count, char** texts) {
    return RunProgram(count, texts, Run);
}

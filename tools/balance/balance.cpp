// Plays matches of bots and counts who wins, and what the power-ups did for those who used them:
//
//     balance 200                    on the maps of the usual races
//     balance 200 --map Canyon --seed 7
//
// Each item has how often it was used in a match, how many of its uses were the later winner's, and what the five seconds
// after it brought: places won or lost, and the health that the others lost. "All" is the measure: whoever wins was there the
// longest, and used most of everything. An item is too strong if it stands out in all columns.

#include <algorithm>
#include <cstdio>
#include <map>

#include "core/Clock.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemData.h"
#include "effects/items/ItemEvents.h"
#include "foundations/DebugPrint.h"
#include "loop/Frame.h"
#include "match/launch/PlayMatch.h"
#include "match/players/AgentManager.h"
#include "simulation/hero/OVHeroController.h"

using namespace Orvanta;

namespace {

struct Tally {
    int Uses = 0, Wins = 0, Places = 0;
    float Damage = 0;
};
std::map<std::string, Tally> items, heroes;

// Watches a match, and adds it up when it is over.
class Observer : Listener<ItemObjectEvent> {
public:
    Observer() { StartListening(); }

    void Look() {
        ++_frame;
        for (Use& use : _uses)
            if (use.Frame + 5 * 60 == _frame) use.After = Now(use.Owner);
    }
    void Count(const std::vector<InactivePlayer>& places) const {
        for (const InactivePlayer& one : places) {
            Tally& hero = heroes[DataManager::GetHero(one.HeroID)->FullName()];
            hero.Uses += 1;
            hero.Wins += &one == &places[0];
        }
        for (const Use& use : _uses) {
            Tally& item = items[DataManager::Items[use.Item].Name()];
            item.Uses += 1;
            item.Wins += use.Owner == places[0].PlayerRef;
            if (use.After.Rank == 0 || use.Before.Rank == 0) continue;
            item.Places += use.Before.Rank - use.After.Rank;
            for (const auto& [player, hp] : use.Before.Others)
                item.Damage += std::max(0.f, hp - Health(use.After, player));
        }
    }

private:
    struct Standing {
        int Rank = 0;                       // 0 is out
        std::map<PlayerRef, float> Others;  // their health
    };
    struct Use {
        int Item, Frame;
        PlayerRef Owner;
        Standing Before, After;
    };
    static float Health(const Standing& standing, PlayerRef player) {
        const auto found = standing.Others.find(player);
        return found == standing.Others.end() ? 0 : found->second;
    }
    static Standing Now(PlayerRef player) {
        Standing now;
        for (const OVHeroController* runner : AgentManager::AllAgents()) {
            if (runner->GetPlayerRef() == player)
                now.Rank = runner->Rank;
            else
                now.Others[runner->GetPlayerRef()] = runner->CurrentHp;
        }
        return now;
    }
    void OnEvent(const ItemObjectEvent& event) override {
        _uses.push_back({event.ItemID, _frame, event.Owner, Now(event.Owner), {}});
    }

    int _frame = 0;
    std::vector<Use> _uses;
};

// The player's seat is led without a mistake, so all heroes take turns in it.
std::string HeroFor(uint64_t match) {
    std::vector<std::string> names;
    for (const HeroData& hero : DataManager::AllHeroes())
        if (hero.Playable) names.push_back(hero.FullName());
    return names[match % names.size()];
}

void Play(MatchChoice choice) {
    Peer peer;
    const Peer::Scope scope(peer);
    DebugPrint::Instance().Init(false);
    DataManager::Load();
    Time().Drive({});
    if (choice.Hero.empty()) choice.Hero = HeroFor(*choice.Seed);
    Observer observer;
    const auto match = PlayMatch(choice);
    while (!match.Done()) {
        RunFrame(1. / 60);
        observer.Look();
    }
    observer.Count(match.Result());
}

void Print(const std::string& name, const Tally& item, int matches) {
    std::printf("%-16s %8.2f %6.0f %8.2f %8.1f\n", name.c_str(), double(item.Uses) / matches,
        100. * item.Wins / item.Uses, double(item.Places) / item.Uses, double(item.Damage) / item.Uses);
}

void Print(int matches) {
    std::printf("%-16s %8s %6s\n", "", "matches", "won %");
    for (const auto& [name, hero] : heroes)
        std::printf("%-16s %8d %6.0f\n", name.c_str(), hero.Uses, 100. * hero.Wins / hero.Uses);
    std::printf("\n%-16s %8s %6s %8s %8s\n", "", "a match", "won %", "places", "damage");
    Tally all;
    for (const auto& [name, item] : items) {
        Print(name, item, matches);
        all.Uses += item.Uses, all.Wins += item.Wins, all.Places += item.Places, all.Damage += item.Damage;
    }
    Print("All", all, matches);
}

}  // namespace

int main(int count, char** texts) {
    try {
        const int matches = count > 1 ? std::stoi(texts[1]) : 100;
        std::vector<std::string> options(texts + std::min(count, 2), texts + count);
        const bool isAnyMap = options.empty() || options[0] != "--map";
        MatchChoice choice = MatchChoice::TakeFrom(options);
        choice.Autoplay = choice.IsServer = true;
        const uint64_t first = choice.Seed.value_or(1);
        const char* maps[] = {"Harbour", "Canyon", "Clock Tower"};
        for (int i = 0; i < matches; ++i) {
            if (isAnyMap) choice.Map = maps[i % 3];
            choice.Seed = first + uint64_t(i);
            Play(choice);
        }
        Print(matches);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

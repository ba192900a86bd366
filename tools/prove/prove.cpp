// Checks that the maps for a single runner can be finished. Each map has a recorded run in content/maps/runs,
// which is nearly as fast as possible. Maps with super coins have a second one that collects all of them.
//
//     prove                      searches for a new run where a recorded one fails, and says how far it gets
//     prove "On the Wire" ...    does so only for these maps
//     prove --check              only says which recorded runs fail; ./check runs this
//     prove --edited             like --check, with maps that were saved again by the level editor

#include <algorithm>
#include <cstdio>

#include "Search.h"
#include "SoloRun.h"
#include "assets/ContentFolders.h"
#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/maps/OfficialMaps.h"
#include "data/maps/SoloMapData.h"

using namespace Orvanta;

namespace {

// Plays a recorded run. Throws an exception if the run doesn't reach the goal, misses a super coin, or takes
// more than half of the time limit.
void Replay(const SoloMapData& map, bool withCoins, const Run& run, bool isEdited) {
    SoloRun match(map.MapName, isEdited);
    for (const Step& step : run) match.Play(step);
    const float seconds = match.Seconds();
    if (!match.IsAtGoal())
        throw std::runtime_error(
            Format("the recorded run ends at {0}, after {1:F1} s", match.Position(), seconds));
    if (withCoins && match.Coins() < map.SuperCoins)
        throw std::runtime_error(
            Format("the recorded run finds {0} super coins, not {1}", match.Coins(), map.SuperCoins));
    if (seconds > map.TimeLimit / 2)
        throw std::runtime_error(
            Format("the recorded run takes {0:F1} s, more than half of the time limit of {1} s", seconds,
                map.TimeLimit));
    std::printf("%s: %.1f s%s\n", map.MapName.c_str(), seconds, withCoins ? " with all super coins" : "");
}

template <class Action>
bool Succeeds(const SoloMapData& map, const Action& action) {
    try {
        action();
        return true;
    } catch (const std::exception& error) {
        std::printf("%s: %s\n", map.MapName.c_str(), error.what());
        return false;
    }
}

bool Prove(const SoloMapData& map, bool withCoins, bool maySearch, bool isEdited) {
    const char* ending = withCoins ? " with coins" : "";
    const auto replay = [&] {
        Replay(map, withCoins, ReadRun(ReadFile(PathOfRecordedRun(map.MapName, ending))), isEdited);
    };
    const auto searchNewRun = [&] {  // stored in the first content folder, because runs depend on its tables
        ReplaceFile(Format("{0}/maps/runs/{1}{2}.txt", ContentFolders().front(), map.MapName, ending),
            WriteRun(FindRun(map.MapName, withCoins)) + "\n");
    };
    return Succeeds(map, replay) || (maySearch && Succeeds(map, searchNewRun) && Succeeds(map, replay));
}

std::vector<SoloMapData> MapsToProve(const std::vector<std::string>& names) {
    std::vector<SoloMapData> maps;
    for (const auto* table : {&DataManager::Stages, &DataManager::ChallengeMaps, &DataManager::DailyPuzzles})
        for (const auto& [id, map] : *table)
            if (names.empty() || std::ranges::count(names, map.MapName)) maps.push_back(map);
    if (maps.size() < names.size())
        throw std::runtime_error("Some of these names aren't maps for a single runner");
    return maps;
}

int ProveAll(std::vector<std::string> names) {
    const bool isEdited = std::erase(names, "--edited") > 0;
    const bool maySearch = std::erase(names, "--check") == 0 && !isEdited;
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    DataManager::Load();
    bool isFine = true;
    for (const SoloMapData& map : MapsToProve(names))
        for (const bool withCoins : {false, true})
            if (!withCoins || map.SuperCoins > 0)
                isFine = Prove(map, withCoins, maySearch, isEdited) && isFine;
    if (!isFine && !maySearch) std::puts("build/play/tools/prove/prove searches for new runs");
    return isFine ? 0 : 1;
}

}  // namespace

int main(int count, char** arguments) {
    std::setvbuf(stdout, nullptr, _IOLBF, 0);  // prints each result at once, because a search takes a while
    ReplaceConsoleLog([](LogLevel level, std::string_view text) {
        if (level != LogLevel::Info) std::printf("%.*s\n", int(text.size()), text.data());
    });
    try {
        return ProveAll({arguments + 1, arguments + count});
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

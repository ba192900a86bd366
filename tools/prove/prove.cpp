// Whether the maps that one runner takes alone can be finished. Each has a record in content/maps/runs: a run that is nearly
// as fast as it can be done, and one that also finds all super coins.
//
//     prove                        looks for new ones where a recorded run fails, and says where there is no way
//     prove "On the Wire" ...      looks for new ones on these maps
//     prove --check                only says what fails; ./check does that

#include <algorithm>
#include <cstdio>

#include "Search.h"
#include "SoloRun.h"
#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/maps/SoloMapData.h"

using namespace Orvanta;

namespace {

std::string RecordOf(const std::string& map) {
    return FolderNearProgram("content") + "/maps/runs/" + map + ".txt";
}

// The seconds that it takes. An error says where it ends if it isn't at the goal, or without all coins.
float Replay(const SoloMapData& map, const Run& run, int coins) {
    SoloRun match(map.MapName);
    for (const Step& step : run) {
        match.Play(step);
        if (match.IsAtGoal() || match.IsOut()) break;
    }
    if (!match.IsAtGoal())
        throw std::runtime_error(Format("{0}: the recorded run ends at {1}, after {2:F1} s", map.MapName,
            match.Place(), match.Seconds()));
    if (match.Coins() < coins)
        throw std::runtime_error(Format(
            "{0}: the recorded run finds {1} super coins, not {2}", map.MapName, match.Coins(), coins));
    if (match.Seconds() > map.TimeLimit / 2)
        throw std::runtime_error(
            Format("{0}: {1} s are too few for anybody else", map.MapName, map.TimeLimit));
    return match.Seconds();
}

void Replay(const SoloMapData& map) {
    const std::vector<std::string> runs = Split(ReadFile(RecordOf(map.MapName)), "\n", EmptyPieces::Drop);
    if (runs.size() != 2) throw std::runtime_error(map.MapName + ": its record needs two runs");
    const float fast = Replay(map, ReadRun(runs[0]), 0);
    const float careful = Replay(map, ReadRun(runs[1]), map.SuperCoins);
    std::printf("%-20s %5.1f s, with all super coins %5.1f s\n", map.MapName.c_str(), fast, careful);
}

void Record(const SoloMapData& map) {
    std::printf("%s: looking for a way\n", map.MapName.c_str());
    const Run fast = FindRun(map.MapName, false);
    const Run careful = map.SuperCoins > 0 ? FindRun(map.MapName, true) : fast;
    ReplaceFile(RecordOf(map.MapName), WriteRun(fast) + "\n" + WriteRun(careful) + "\n");
}

bool Succeeds(void (*action)(const SoloMapData&), const SoloMapData& map) {
    try {
        return action(map), true;
    } catch (const std::exception& error) {
        return std::puts(error.what()), false;
    }
}

std::vector<SoloMapData> MapsToProve(const std::vector<std::string>& names) {
    std::vector<SoloMapData> maps;
    for (const auto* table : {&DataManager::Stages, &DataManager::ChallengeMaps, &DataManager::DailyPuzzles})
        for (const auto& [id, map] : *table)
            if (names.empty() || std::ranges::count(names, map.MapName)) maps.push_back(map);
    if (maps.size() < names.size()) throw std::runtime_error("Not all of these are maps for one runner");
    return maps;
}

int Prove(std::vector<std::string> names) {
    const bool isCheck = std::erase(names, "--check") > 0;
    Peer peer;
    const Peer::Scope scope(peer);
    DataManager::Load();
    bool isFine = true;
    for (const SoloMapData& map : MapsToProve(names)) {
        if (!names.empty()) DeleteFile(RecordOf(map.MapName));
        const bool isProved = Succeeds(Replay, map) || (!isCheck && Succeeds(Record, map) && Succeeds(Replay, map));
        isFine = isFine && isProved;
    }
    if (isCheck && !isFine) std::puts("Run build/check/tools/prove/prove: it finds new runs, or says where there is no way");
    return isFine ? 0 : 1;
}

}  // namespace

int main(int count, char** texts) {
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    ReplaceConsoleLog([](LogLevel level, std::string_view text) {
        if (level != LogLevel::Info) std::printf("%.*s\n", int(text.size()), text.data());
    });
    try {
        return Prove({texts + 1, texts + count});
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

// Whether the maps that one runner takes alone can be finished. Each has a record in content/maps/runs: a run that is nearly
// as fast as it can be done, and one that also finds all super coins.
//
//     prove                      looks for new ones where a recorded run fails, and says where there is no way
//     prove "On the Wire" ...    the same for some maps only
//     prove --check              only says what fails; ./check does that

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

// The recorded runs of a map: the fast one, then the one that finds all coins.
struct Record {
    explicit Record(const SoloMapData& map)
        : _map(map),
          _file(FolderNearProgram("content") + "/maps/runs/" + map.MapName + ".txt") {
        if (FileExists(_file)) _runs = Split(ReadFile(_file), "\n");
        _runs.resize(2);
    }

    // False if one of them fails. Then another one is looked for, if that is wanted.
    bool Prove(bool mayLook) {
        float seconds[2];
        for (int i = 0; i < 2; ++i) {
            const int coins = i * _map.SuperCoins;
            try {
                try {
                    seconds[i] = Replay(_map, ReadRun(_runs[size_t(i)]), coins);
                    continue;
                } catch (const std::exception& error) {
                    if (!mayLook) throw;
                    std::puts(error.what());
                }
                _runs[size_t(i)] = i > 0 && coins == 0 ? _runs[0] : WriteRun(FindRun(_map.MapName, i > 0));
                ReplaceFile(_file, _runs[0] + "\n" + _runs[1] + "\n");
                seconds[i] = Replay(_map, ReadRun(_runs[size_t(i)]), coins);
            } catch (const std::exception& error) {
                return std::puts(error.what()), false;
            }
        }
        std::printf(
            "%-20s %5.1f s, with all super coins %5.1f s\n", _map.MapName.c_str(), seconds[0], seconds[1]);
        return true;
    }

private:
    const SoloMapData& _map;
    const std::string _file;
    std::vector<std::string> _runs;
};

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
        isFine = Record(map).Prove(!isCheck) && isFine;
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

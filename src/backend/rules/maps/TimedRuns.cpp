#include "rules/maps/TimedRuns.h"

#include <cstdlib>

#include "core/Files.h"
#include "core/Text.h"
#include "data/maps/OfficialMaps.h"
#include "store/Database.h"

namespace Orvanta::Backend {

namespace {

// Returns the duration of the recorded run on one of the game's own maps; 0 if there is none. Its file has
// numbers of frames and the keys held: "48 right, 12 right jump".
float RecordedSeconds(const std::string& map) {
    const std::string file = PathOfRecordedRun(map);
    int frames = 0;
    if (FileExists(file))
        for (const std::string& step : Split(ReadFile(file), ",")) frames += std::atoi(step.c_str());
    constexpr float framesPerSecond = 60;
    return float(frames) / framesPerSecond;
}

}  // namespace

void BeginRun(const Account& account, const Commons::MapEntry& map) {
    if (!account.IsOpenToOthers) return;
    account.Store.Run("INSERT OR REPLACE INTO run VALUES (?, ?, ?)", account.Id(), map.docid(),
        account.Now.time_since_epoch().count());
}

void RequirePlausibleRun(const Account& account, const Commons::MapEntry& map, float seconds) {
    constexpr float tolerance = 2;   // seconds
    constexpr float minShare = 0.5;  // no runner needs less than half of the recorded time
    if (!account.IsOpenToOthers) return;
    const auto reject = [](const char* why) { throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, why); };
    const auto begun = account.Store.Run(
        "DELETE FROM run WHERE owner = ? AND map = ? RETURNING begun", account.Id(), map.docid());
    if (!begun) reject("the start of this run wasn't reported");
    const auto passed = float(account.Now.time_since_epoch().count() - begun.Int(0));
    if (seconds > passed + tolerance) reject("the run lasted longer than the time since its start");
    const bool isOfficial = map.creatorid() == OfficialCreatorId;
    if (isOfficial && seconds < minShare * RecordedSeconds(map.mapname()))
        reject("the run is impossibly fast");
}

}  // namespace Orvanta::Backend

#include "rules/maps/TimedRuns.h"

#include <cstdlib>
#include <optional>

#include "core/Files.h"
#include "core/Text.h"
#include "data/maps/OfficialMaps.h"
#include "store/Database.h"

namespace Orvanta::Backend {

namespace {

// Returns the duration of the recorded run that comes with the map, or 0 if there is none. The file of the
// run says which keys were held for how many frames: "48 right, 12 right jump".
float SecondsOfRecordedRun(const std::string& mapName) {
    const std::string file = PathOfRecordedRun(mapName);
    int frames = 0;
    if (FileExists(file))
        for (const std::string& step : Split(ReadFile(file), ",")) frames += std::atoi(step.c_str());
    constexpr float framesPerSecond = 60;
    return float(frames) / framesPerSecond;
}

// Returns when the player began the run on this map, as stored by BeginRun, and deletes the stored time.
// Returns nullopt if none is stored.
std::optional<Moment> PopStart(const Account& account, const Commons::MapEntry& map) {
    const auto start = account.Store.Run(
        "DELETE FROM run WHERE owner = ? AND map = ? RETURNING begun", account.Id(), map.docid());
    return start ? std::optional(start.Time(0)) : std::nullopt;
}

}  // namespace

void BeginRun(const Account& account, const Commons::MapEntry& map) {
    if (account.IsClientTrusted) return;
    account.Store.Run("INSERT OR REPLACE INTO run VALUES (?, ?, ?)", account.Id(), map.docid(), account.Now);
}

void RequirePlausibleRun(const Account& account, const Commons::MapEntry& map, float seconds) {
    if (account.IsClientTrusted) return;
    const auto throwRefusal = [](const char* reason) {
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, reason);
    };
    const std::optional<Moment> start = PopStart(account, map);
    if (!start) throwRefusal("the start of this run wasn't reported");
    constexpr float tolerance = 2;  // seconds
    const float secondsSinceStart = std::chrono::duration<float>(account.Now - *start).count();
    if (seconds > secondsSinceStart + tolerance)
        throwRefusal("the run lasted longer than the time since its start");
    // Official maps can come with a recorded run. No runner is more than twice as fast as that run. For maps
    // without one, SecondsOfRecordedRun returns 0, so no time is too short.
    const bool isOfficial = map.creatorid() == OfficialCreatorId;
    if (isOfficial && seconds < SecondsOfRecordedRun(map.mapname()) / 2)
        throwRefusal("the run is impossibly fast");
}

}  // namespace Orvanta::Backend

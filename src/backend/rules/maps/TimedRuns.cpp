#include "rules/maps/TimedRuns.h"

#include <cstdlib>

#include "core/Files.h"
#include "core/Text.h"
#include "data/maps/OfficialMaps.h"
#include "store/Database.h"

namespace Orvanta::Backend {

namespace {

// Returns the duration of the recorded run on one of the game's own maps; 0 if there is none. Its file has
// numbers of frames at 60 a second, and the keys held: "48 right, 12 right jump".
float RecordedSeconds(const std::string& map) {
    const std::string file = PathOfRecordedRun(map);
    int frames = 0;
    if (FileExists(file))
        for (const std::string& step : Split(ReadFile(file), ",")) frames += std::atoi(step.c_str());
    return float(frames) / 60;
}

}  // namespace

void BeginRun(const Account& account, const Commons::MapEntry& map) {
    if (!account.IsOpenToOthers) return;
    account.Store.Run("INSERT OR REPLACE INTO run VALUES (?, ?, ?)", account.Id(), map.docid(),
        account.Now.time_since_epoch().count());
}

void EndRun(const Account& account, const Commons::MapEntry& map, float seconds) {
    constexpr float rounding = 2;      // seconds
    constexpr float muchFaster = 0.5;  // no runner needs less than half of the recorded time
    if (!account.IsOpenToOthers) return;
    const auto refuse = [](const char* why) { throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, why); };
    const auto begun = account.Store.Run(
        "DELETE FROM run WHERE owner = ? AND map = ? RETURNING begun", account.Id(), map.docid());
    if (!begun) refuse("this run hasn't begun");
    const auto passed = float(account.Now.time_since_epoch().count() - begun.Int(0));
    if (seconds > passed + rounding) refuse("this run can't be over yet");
    const bool isOwnMap = map.creatorid() == OfficialCreatorId;
    if (isOwnMap && seconds < muchFaster * RecordedSeconds(map.mapname()))
        refuse("nobody is as fast as that");
}

}  // namespace Orvanta::Backend

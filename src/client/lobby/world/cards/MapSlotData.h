#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/modes/ModeType.h"
#include "definition/common.pb.h"
#include "lobby/stages/MapDifficulty.h"

namespace Orvanta {

// How far a map is on its way to other players.
enum class LevelPublishStatus { Created, Submitted, Approved, Rejected, Published, Featured };
LevelPublishStatus GetPublishStatus(const commons::MapPublishData& data);

// A map in the browser: what the backend says of it, and what that means for whoever sits here.
struct MapSlotData {
    commons::MapEntry Entry;

    ModeType MapMode() const { return GetModeType(Entry.mapmode()); }
    MapDifficulty Difficulty() const { return GetMapDifficulty(Entry.difficulty()); }
    bool IsOfficial() const;
    bool IsMyMap() const;
    bool Favorites() const;
    std::optional<LevelPublishStatus> PublishStatus() const;  // none of maps that only this device knows
    bool IsPublished() const;
    bool IsFeatured() const { return PublishStatus() == LevelPublishStatus::Featured; }
    bool IsChangeable() const;  // nobody else runs there yet
    bool IsUnsaved() const { return IsMyMap() && !Entry.has_publishdata(); }
    // Runs are only counted against the clock: "N/A" in all other modes.
    std::string ChallengesCountText() const;
    std::string FinishesCountText() const;
    commons::LeaderboardEntry BestRun() const;  // an empty one if nobody has finished yet
    float ClearRate() const;                    // of all who have tried, from 0 to 1

    friend bool operator==(const MapSlotData& a, const MapSlotData& b) {
        return a.Entry.mapname() == b.Entry.mapname() && a.Entry.creatorid() == b.Entry.creatorid();
    }
};
using MapList = std::vector<MapSlotData>;

// Those in any answer of the backend.
MapList ToMapList(const auto& answer) {
    MapList maps;
    for (const commons::MapEntry& map : answer.maps()) maps.push_back({map});
    return maps;
}

}  // namespace Orvanta

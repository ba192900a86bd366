#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/modes/ModeType.h"
#include "definition/common.pb.h"
#include "lobby/stages/MapDifficulty.h"

namespace Orvanta {

// The state of a map's publication.
enum class LevelPublishStatus { Created, Submitted, Approved, Rejected, Published, Featured };
LevelPublishStatus GetPublishStatus(const commons::MapPublishData& data);

// A map in a list. Its functions interpret the backend's entry for the player who is signed in.
struct MapSlotData {
    commons::MapEntry Entry;

    ModeType MapMode() const { return GetModeType(Entry.mapmode()); }
    MapDifficulty Difficulty() const { return GetMapDifficulty(Entry.difficulty()); }
    bool IsOfficial() const;
    bool IsMyMap() const;
    bool Favorites() const;  // whether the map is one of the player's favourites
    // Returns null if the backend has no entry for the map. This is so for unsaved maps, and for maps that
    // come with the game but aren't in the backend's list.
    std::optional<LevelPublishStatus> PublishStatus() const;
    bool IsPublished() const;
    bool IsFeatured() const { return PublishStatus() == LevelPublishStatus::Featured; }
    bool IsChangeable() const;  // a map of the player that hasn't been approved yet
    // Returns whether the map is a draft that is only stored on this device.
    bool IsUnsaved() const { return IsMyMap() && !Entry.has_publishdata(); }
    // Runs are only counted in time attacks. In other modes, the text is "N/A".
    std::string ChallengesCountText() const;
    std::string FinishesCountText() const;
    commons::LeaderboardEntry BestRun() const;  // empty if no runner has reached the goal
    float ClearRate() const;                    // the share of runs that reached the goal, from 0 to 1

    // Two entries are equal if they have the same name and creator, even if only one of them is saved.
    friend bool operator==(const MapSlotData& a, const MapSlotData& b) {
        return a.Entry.mapname() == b.Entry.mapname() && a.Entry.creatorid() == b.Entry.creatorid();
    }
};
using MapList = std::vector<MapSlotData>;

// Converts the maps in a response of the backend. Works with all responses that contain a list of maps.
MapList ToMapList(const auto& response) {
    MapList maps;
    for (const commons::MapEntry& map : response.maps()) maps.push_back({map});
    return maps;
}

}  // namespace Orvanta

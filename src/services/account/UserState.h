#pragma once

#include "account/UserData.h"
#include "data/progression/GamePlayData.h"
#include "definition/common.pb.h"

// Converts between the backend's messages and the game's types.

namespace Orvanta {

inline constexpr DateTime Never{3'155'378'975'999'999'999};  // the end of the year 9999
// Returns a default-constructed DateTime, the start of the year 1, if the timestamp isn't set.
DateTime TimeOf(const google::protobuf::Timestamp& time);
google::protobuf::Timestamp TimestampOf(DateTime time);

namespace UserStateExtensions {
// Throws std::runtime_error if the message contains no account, or an invalid id of a hero or skin. Call
// DataManager::Load() first, because this function looks up items in the tables.
UserData GetUserData(const commons::UserState& state);
}  // namespace UserStateExtensions

// Converts a player's results in a run. Missions count these results.
commons::GamePlayData ToProto(const GamePlayData& playData);

namespace GamePlayDataExtensions {
// Returns how often `type` was counted in all of the player's runs with these properties, such as a hero or a
// match type.
int GetValue(const commons::GamePlayData& lifetimeData, MissionType type,
    const std::map<MissionPropertyType, int>& properties = {});
}  // namespace GamePlayDataExtensions

namespace MapPublishDataExtensions {
inline bool IsPublished(const commons::MapPublishData& data) {
    return data.publisheddate().seconds() > 0;
}
}  // namespace MapPublishDataExtensions

}  // namespace Orvanta

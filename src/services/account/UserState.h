#pragma once

#include "account/UserData.h"
#include "data/progression/GamePlayData.h"
#include "definition/common.pb.h"

// Converts between the backend's messages and the game's types.

namespace Orvanta {

inline constexpr DateTime Never{3'155'378'975'999'999'999};  // the end of the year 9999
DateTime TimeOf(const google::protobuf::Timestamp& time);    // a missing time becomes the start of the year 1
google::protobuf::Timestamp TimestampOf(DateTime time);

namespace UserStateExtensions {
// Throws if the account is incomplete. The tables must be loaded.
UserData GetUserData(const commons::UserState& state);
}  // namespace UserStateExtensions

// Converts what missions have counted in a run.
commons::GamePlayData ToProto(const GamePlayData& playData);

namespace GamePlayDataExtensions {
// Returns how often `type` was counted in all runs of a player that have these properties, such as a hero or
// a match type.
int GetValue(const commons::GamePlayData& lifetimeData, MissionType type,
    const std::map<MissionPropertyType, int>& properties = {});
}  // namespace GamePlayDataExtensions

namespace MapPublishDataExtensions {
inline bool IsPublished(const commons::MapPublishData& data) {
    return data.publisheddate().seconds() > 0;
}
}  // namespace MapPublishDataExtensions

}  // namespace Orvanta

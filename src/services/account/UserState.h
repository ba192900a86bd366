#pragma once

#include "account/UserData.h"
#include "data/progression/GamePlayData.h"
#include "definition/common.pb.h"

// Between the backend's records and the game's.

namespace Orvanta {

inline constexpr DateTime Never{3'155'378'975'999'999'999};  // the last moment that there is
DateTime TimeOf(const google::protobuf::Timestamp& time);    // none is the start of year 1
google::protobuf::Timestamp TimestampOf(DateTime time);

namespace UserStateExtensions {
// Throws if it isn't a whole account. The tables must be loaded.
UserData GetUserData(const commons::UserState& state);
}  // namespace UserStateExtensions

// What a run measured.
commons::GamePlayData ToProto(const GamePlayData& measured);

namespace GamePlayDataExtensions {
// How often that was counted in a player's life, in runs with these properties: as a runner, in a kind of match.
int GetValue(const commons::GamePlayData& life, MissionType type,
    const std::map<MissionPropertyType, int>& properties = {});
}  // namespace GamePlayDataExtensions

namespace MapPublishDataExtensions {
inline bool IsPublished(const commons::MapPublishData& data) {
    return data.publisheddate().seconds() > 0;
}
}  // namespace MapPublishDataExtensions

}  // namespace Orvanta

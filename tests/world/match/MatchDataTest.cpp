/*
 * Writes a MatchData as JSON text and reads it back, to check that the user list is left out and a
 * missing RoomId becomes empty.
 */
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "match/records/MatchDataManager.h"

namespace Orvanta {
namespace {

TEST(MatchData, IsStoredWithoutItsUsers) {
    MatchData match;
    match.RoomId = "harbour-7";
    match.UserDataList["kim"] = 3;
    const MatchData restored(ParseJson(WriteJson(match.GetObjectData()), "match"));
    EXPECT_EQ(restored.RoomId, "harbour-7");
    EXPECT_TRUE(restored.UserDataList.empty());
    EXPECT_EQ(MatchData(Json::object()).RoomId, "");
}

}  // namespace
}  // namespace Orvanta

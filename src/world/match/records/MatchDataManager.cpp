/*
 * Converts a match from and to Json, where only the room id is stored; a missing id logs a
 * warning.
 */
#include "match/records/MatchDataManager.h"

#include <nlohmann/json.hpp>

#include "core/Log.h"

namespace Orvanta {

MatchData::MatchData(const Json& stored) : RoomId(Read(stored, "_roomId", "")) {
    if (!stored.contains("_roomId")) ConsoleLog(LogLevel::Warning, "The stored match has no _roomId");
}

Json MatchData::GetObjectData() const {
    return {{"_roomId", RoomId}};
}

}  // namespace Orvanta

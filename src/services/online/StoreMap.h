#pragma once

#include <string>

#include "account/FrontendServiceClient.h"
#include "level/format/UserLevelData.h"

namespace Orvanta {

// Beside a map's files, the checksum of the level that the store and this device had in common last. During an upload it is followed
// by that of the new one, which may arrive though nobody says so. If the store has any other, another machine has saved it.
inline constexpr const char* StoredExtension = ".stored";

// So that the store has what this device has. What is the same there isn't sent.
Task<> UploadMapFiles(std::string creatorId, std::string mapName);

// Keeps a map of the player's under the name that it has: its three files here and in the store. The level comes last here, so
// that there is always a whole one.
Task<> StoreMapFiles(UserLevelData level, std::string picture);

// And tells the backend of it, whose answer has all of the player's maps.
Task<Frontend::SaveMapResponse> StoreMap(UserLevelData level, std::string picture);

}  // namespace Orvanta

#pragma once

#include "data/maps/OfficialMaps.h"
#include "data/modes/ModeType.h"
#include "level/format/RecordClass.h"
#include "match/CameraMode.h"

namespace Orvanta {

enum class UserLevelDataFlag { All = -1, None, Official };

// The metadata of a map, which has a file of its own.
struct UserLevelMetaData {
    UserLevelDataFlag FlagData = UserLevelDataFlag::None;
    std::string DocId;  // "creator-name", the id of the map in the backend
    std::string Name;   // also the name of its files
    std::string CreatorId;
    std::string CreatorTag;
    std::string AuthorId, AuthorNickname;  // only set in old files
    int32_t ThemeID = 0;
    Orvanta::ModeType ModeType = Orvanta::ModeType::Main;
    Orvanta::CameraMode CameraMode = Orvanta::CameraMode::Share;
    MAP_MEMBERS(
        FlagData, DocId, Name, CreatorId, CreatorTag, AuthorId, AuthorNickname, ThemeID, ModeType, CameraMode)

    bool IsOfficial() const { return CreatorId == OfficialCreatorId; }
};

}  // namespace Orvanta

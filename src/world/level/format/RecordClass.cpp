#include "level/format/RecordClass.h"

#include <algorithm>

namespace Orvanta::MapRecords {

const RecordClass::Member* RecordClass::Find(std::string_view name) const {
    const auto found = std::ranges::find(Members, name, &Member::Name);
    return found == Members.end() ? nullptr : &*found;
}

std::string NameInFiles(std::string_view type) {
    constexpr std::string_view sharedWithTheGame[] = {"ModeType", "TileBlockType", "SpawnPointDirection",
        "BotTriggerType", "BotDifficultyType", "SmallBoostType", "MovingPlatformMode",
        "ConveyorBeltDirection", "SignalType", "TwoStateType", "RailObjectMode"};
    std::string name = "Orvanta.Engine.UserLevelEditor.";
    if (std::ranges::find(sharedWithTheGame, type) != std::end(sharedWithTheGame)) name = "Orvanta.Engine.";
    if (type == "CameraMode") name = "Orvanta.Core.";
    return name.append(type);
}

void MemberReport::AddMember(std::string_view name, const void* member, const MemberType& type) {
    const auto offset = static_cast<const char*>(member) - static_cast<const char*>(Record);
    Into.Members.push_back({name, size_t(offset), type});
}

}  // namespace Orvanta::MapRecords

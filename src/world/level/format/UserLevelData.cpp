#include "level/format/UserLevelData.h"

#include <unordered_set>

namespace Orvanta {

namespace {

template <class Record>
int32_t CountDistinct(const std::vector<Record>& records, int32_t Record::*id) {
    std::unordered_set<int32_t> distinct;
    for (const Record& record : records) distinct.insert(record.*id);
    return int32_t(distinct.size());
}

template <class... Lists>
int32_t CountFilled(const Lists&... lists) {
    return (int32_t(!lists.empty()) + ...);
}

}  // namespace

UserLevelMetaData UserLevelData::GetMetaData() const {
    UserLevelMetaData head;
    head.FlagData = FlagData;
    head.DocId = DocId;
    head.Name = Name;
    head.CreatorId = CreatorId;
    head.CreatorTag = CreatorTag;
    head.ThemeID = ThemeID;
    head.ModeType = ModeType;
    head.CameraMode = CameraMode;
    return head;
}

int32_t UserLevelData::GetTotalAssetCount() const {
    std::unordered_set<int32_t> tiles;
    for (const ChunkSave& chunk : ChunkSaves)
        for (const TileSave& tile : chunk.TileSaves) tiles.insert(tile.ID);

    // A projectile comes with its launcher's materials and its effects.
    return 1 + int32_t(tiles.size()) + CountDistinct(WireSaves, &WireSave::ID) +
           CountDistinct(ClimbSaves, &ClimbSave::ID) + CountDistinct(DecorationSaves, &DecorationSave::ID) +
           5 * CountDistinct(ProjectileShooterSaves, &UserProjectileShooterSave::ProjectileID) +
           4 * CountDistinct(PassingTurretSaves, &UserPassingTurretSave::ProjectileID) +
           CountFilled(CheckPointSaves, GoalAreaSaves, InstantBoostSaves, SmallBoostPadSaves,
               BoxObstacleSaves, ItemBoxSaves, DeathBlockSaves, BlinkingBlockSaves, TouchDropBlockSaves,
               PushingBlockSaves, SoundBlockSaves, ProjectileShooterSaves, MovingPlatformSaves,
               ConveyorBeltSaves, JumpSpringSaves, OneWayPlatformSaves, WindmillSaves, TriggerAreaSaves,
               InteractionRailSaves, SwitchSaves, PressurePlateSaves, PathBlockerSaves,
               PathBlockerConnections, TeleportAreaSaves, TutorialTriggerSaves, TwoStateBlockSaves,
               TwoStateSwitchSaves, WaygateSaves, WaygateKeySaves, PassingTurretSaves);
}

}  // namespace Orvanta

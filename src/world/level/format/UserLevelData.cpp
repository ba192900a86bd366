#include "level/format/UserLevelData.h"

#include <algorithm>
#include <unordered_set>

namespace Orvanta {

template const MapRecords::RecordClass& MapRecords::ClassOf<UserLevelData>();
template const MapRecords::RecordClass& MapRecords::ClassOf<UserLevelMetaData>();

namespace {

template <class Record>
int32_t CountDistinct(const std::vector<Record>& records, int32_t Record::*id) {
    std::unordered_set<int32_t> distinct;
    for (const Record& record : records) distinct.insert(record.*id);
    return int32_t(distinct.size());
}

// True if GetTotalAssetCount counts objects of this kind.
bool IsCounted(InteractionType kind) {
    using enum InteractionType;
    constexpr InteractionType notCounted[] = {SpawnPoint, BotTrigger, ManaOrb, LifeOrb, Laser, Npc, SavePoint,
        ColorBlock, TextBoxBlock, DonutBlock, SuperCoin, AstraShard, DamageBlock};
    return std::ranges::find(notCounted, kind) == std::end(notCounted);
}

}  // namespace

UserLevelMetaData UserLevelData::GetMetaData() const {
    UserLevelMetaData metaData;
    metaData.FlagData = FlagData;
    metaData.DocId = DocId;
    metaData.Name = Name;
    metaData.CreatorId = CreatorId;
    metaData.CreatorTag = CreatorTag;
    metaData.ThemeID = ThemeID;
    metaData.ModeType = ModeType;
    metaData.CameraMode = CameraMode;
    return metaData;
}

int32_t UserLevelData::GetTotalAssetCount() const {
    std::unordered_set<int32_t> tiles;
    for (const ChunkSave& chunk : ChunkSaves)
        for (const TileSave& tile : chunk.TileSaves) tiles.insert(tile.ID);

    int32_t kinds = !PathBlockerConnections.empty();
    ForEachKind(*this, [&kinds](InteractionType kind, const auto& saves) {
        if (!saves.empty() && IsCounted(kind)) ++kinds;
    });

    // Each kind of projectile also needs effects, and materials for its launcher.
    return 1 + int32_t(tiles.size()) + CountDistinct(WireSaves, &WireSave::ID) +
           CountDistinct(ClimbSaves, &ClimbSave::ID) + CountDistinct(DecorationSaves, &DecorationSave::ID) +
           5 * CountDistinct(ProjectileShooterSaves, &UserProjectileShooterSave::ProjectileID) +
           4 * CountDistinct(PassingTurretSaves, &UserPassingTurretSave::ProjectileID) + kinds;
}

}  // namespace Orvanta

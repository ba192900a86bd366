/*
 * Turns the lists of a map into two smaller results: its metadata, and an estimate of the assets
 * it needs. The estimate adds up distinct ids for tiles, wires, climbs and decorations, then one
 * asset for each kind of object in use, then a fixed number for each projectile type. Both results
 * are computed anew from the current members, and the map stays unchanged.
 */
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

// True if GetTotalAssetCount counts an asset for objects of this kind.
bool CountsAsAsset(InteractionType kind) {
    using enum InteractionType;
    // Kinds not listed here count, so a new kind in MapObjects.inc raises the estimate until it is
    // added.
    constexpr InteractionType leftOut[] = {SpawnPoint, BotTrigger, ManaOrb, LifeOrb, Laser, Npc, SavePoint,
        ColorBlock, TextBoxBlock, DonutBlock, SuperCoin, AstraShard, DamageBlock};
    return std::ranges::find(leftOut, kind) == std::end(leftOut);
}

}  // namespace

UserLevelMetaData UserLevelData::GetMetaData() const {
    // AuthorId and AuthorNickname aren't copied, so they stay empty in the result.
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
    // One set spans all chunks, so a tile used in several chunks counts once.
    std::unordered_set<int32_t> tileIds;
    for (const ChunkSave& chunk : ChunkSaves)
        for (const TileSave& tile : chunk.TileSaves) tileIds.insert(tile.ID);

    int32_t count = 1;  // the theme
    count += int32_t(tileIds.size());
    count += CountDistinct(WireSaves, &WireSave::ID);
    count += CountDistinct(ClimbSaves, &ClimbSave::ID);
    count += CountDistinct(DecorationSaves, &DecorationSave::ID);
    if (!PathBlockerConnections.empty()) ++count;  // the beam between connected path blockers
    // A kind adds one however many objects it has, and nothing if its list is empty.
    ForEachKind(*this, [&count](InteractionType kind, const auto& saves) {
        if (!saves.empty() && CountsAsAsset(kind)) ++count;
    });
    // Each type of projectile needs several assets: its effects, and the materials of its launcher.
    constexpr int32_t assetsPerShooterProjectile = 5, assetsPerTurretProjectile = 4;
    // Shooters with the projectile ids 7, 7 and 9 have two distinct ids, so they add 10.
    count += assetsPerShooterProjectile *
             CountDistinct(ProjectileShooterSaves, &UserProjectileShooterSave::ProjectileID);
    count +=
        assetsPerTurretProjectile * CountDistinct(PassingTurretSaves, &UserPassingTurretSave::ProjectileID);
    return count;
}

}  // namespace Orvanta

#pragma once

#include "core/Color.h"
#include "data/modes/ModeType.h"
#include "level/older/Records.h"
#include "match/CameraMode.h"

namespace Orvanta::Older {

template <class Save>
using Saves = std::vector<std::shared_ptr<Save>>;

// Creates a record of the class that belongs to the "type" in the file.
void ReadValue(const TemplateValue& from, std::shared_ptr<InteractionSave>& into);
template <class Save>
void ReadValue(const TemplateValue& from, std::shared_ptr<Save>& into) {
    into = std::make_shared<Save>();
    ReadValue(from, *into);
}

// The interactive objects of a level. Objects of four classes have lists of their own. All other objects are
// in InteractionSaves.
struct InteractionSaveData {
    Saves<InteractionSave> InteractionSaves;
    Saves<TouchDropBlockSave> TouchDropBlockSaves;
    Saves<PathBlockerSave> PathBlockerSaves;
    Saves<WirePointSave> WirePointSaves;
    Saves<InteractionRailSave> InteractionRailSaves;
    std::map<int32_t, int32_t> UsedProjectileIDs;
    TEMPLATE_FIELDS(InteractionSaves, TouchDropBlockSaves, PathBlockerSaves, WirePointSaves,
        InteractionRailSaves, UsedProjectileIDs)

    void Add(const std::shared_ptr<InteractionSave>& save);
    Saves<InteractionSave> GetSaveDatas() const;
    void Clear() { *this = {}; }
    int32_t GetCount() const;  // how many assets the objects need
};

// Passes the record to the object's component that can read records of this class, if there is one.
void SetUp(GameObject& object, const InteractionSave& save);

// A level in the older format. The only one is content/levels/test_room.level.json, which provides additional
// objects for the test room.
struct LevelData {
    static constexpr int32_t CHUNK_SIZE_X = 25, CHUNK_SIZE_Y = 20;
    static constexpr AssetSource Source{.Extension = ".level.json"};
    static LevelData FromFile(const AssetFile& file);

    struct BackGroundInfo {
        TemplateReference BGRef;
        Color SkyColor, EquatorColor, GroundColor;
        TEMPLATE_FIELDS(BGRef, SkyColor, EquatorColor, GroundColor)
    };

    BackGroundInfo BackGroundData;
    std::vector<TileBlockSave> TileBlockSaves;
    std::vector<TileChunkSave> TileChunkSaves;
    std::vector<WireSave> WireSaves;
    std::vector<JumpSave> JumpSaves;
    Older::InteractionSaveData InteractionSaveData;
    std::vector<DecorationSave> DecorationSaves;
    std::vector<SpawnPointSave> SpawnPointSaves;
    int32_t ThemeID = 0;
    Orvanta::ModeType ModeType = Orvanta::ModeType::Main;
    Orvanta::CameraMode CameraMode = Orvanta::CameraMode::Share;
    bool DeadZoneOn = true, BackGroundOn = false;
    std::vector<OldTileSave> OldTileSaves;
    Saves<InteractionSave> OldInteractionSaves;
    TEMPLATE_FIELDS(BackGroundData, TileBlockSaves, TileChunkSaves, WireSaves, JumpSaves, InteractionSaveData,
        DecorationSaves, SpawnPointSaves, ThemeID, ModeType, CameraMode, DeadZoneOn, BackGroundOn,
        OldTileSaves, OldInteractionSaves)

    int32_t GetTotalAssetCount() const;  // how many assets the level needs
};

}  // namespace Orvanta::Older

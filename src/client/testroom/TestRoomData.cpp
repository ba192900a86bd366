#include "testroom/TestRoomData.h"

#include <algorithm>
#include <cmath>

#include "assets/Assets.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/effects/EffectData.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemData.h"
#include "data/maps/ThemeData.h"
#include "data/skills/SkillLevelData.h"
#include "effects/SpawnEffect.h"
#include "effects/items/ItemEvents.h"
#include "level/drawing/MapCompiler.h"
#include "level/editor/EditedMapFile.h"
#include "level/editor/ObjectPlacement.h"
#include "level/editor/ObjectSettings.h"
#include "level/spawner/LevelSpawner.h"
#include "loop/DesktopEvents.h"
#include "match/launch/GameLauncher.h"
#include "match/players/AgentManager.h"
#include "match/players/Player.h"
#include "match/players/PlayerManager.h"
#include "match/pools/ShowEffect.h"
#include "match/spawning/OVHeroSpawner.h"
#include "network/NetworkRunner.h"
#include "network/TemplateObjects.h"
#include "objects/Scenes.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "tasks/Waits.h"

namespace Orvanta {

// Returns the player's runner. Null if there is none, for example while the runner is waiting to respawn.
static OVHeroController* LocalRunner() {
    const Participant* player = PlayerManager::Local();
    return player ? AgentManager::Get(player->GetPlayerRef()) : nullptr;
}

static bool FacesLeft(const OVHeroController& runner) {
    return runner.Object().Forward().x < 0;
}

static Vector3 InFrontOf(const OVHeroController& runner, float distance) {
    return runner.Object().Position() + Vector3{FacesLeft(runner) ? -distance : distance, 0};
}

// ------------------------------------------------------------------------------------------- items

// Returns `Level`, or the highest level of the current item if the item has fewer levels.
int TestRoomData::ItemLevel() const {
    const ItemData* item = DataManager::Items.Find(_itemID);
    const int maxLevel = item ? DataManager::GetSkillLevelCount(item->SkillID) : 1;
    return std::min(Level, maxLevel);
}

void TestRoomData::GetItem(int itemId) {
    _itemID = itemId;
    GiveItemToRunner();
}

// Does nothing if no item has been chosen yet.
void TestRoomData::GiveItemToRunner() const {
    const Participant* player = PlayerManager::Local();
    if (!player || _itemID <= 0) return;
    constexpr int itemCount = 1;
    ItemManagerEvent::Trigger(
        ItemManagerEvent::E::DebugAcquire, _itemID, ItemLevel(), itemCount, player->GetPlayerRef());
}

void TestRoomData::ChangeUsingItemState(bool repeats) {
    _repeatedUse.Cancel();
    _repeatedUse = {};
    if (repeats) UseRepeatedly();
}

Task<> TestRoomData::UseRepeatedly() {
    constexpr float minInterval = 0.5f;  // seconds
    const CancelToken token = _repeatedUse.Token();
    while (!token.IsCancelled()) {
        GiveItemToRunner();
        // Spawns the item's effects, as if the runner had used the item. But the runner keeps the item, so
        // that the player can use it too.
        if (OVHeroController* runner = LocalRunner(); runner && _itemID > 0)
            ItemObjectEvent::Trigger(_itemID, ItemLevel(), runner->GetPlayerRef(), runner->Object());
        // The interval may have changed since the last use.
        RepeatInterval = std::max(RepeatInterval, minInterval);
        co_await Delay(RepeatInterval, token);
    }
}

// ----------------------------------------------------------------------------------------- runners

void TestRoomData::ChangeHero(int heroId) const {
    if (auto* player = dynamic_cast<Player*>(PlayerManager::Local()))
        player->SwitchHero({heroId, Level, DataManager::GetHero(heroId)->DefaultSkin});
}

// The id in the PlayerRef of the first dummy. No participant has this id or a higher one.
constexpr int FirstDummyId = 50;

void TestRoomData::SpawnDummyHero(int heroId) {
    OVHeroSpawner* spawner = LoadedScenes().Get<OVHeroSpawner>();
    OVHeroController* runner = LocalRunner();
    const HeroData* hero = DataManager::GetHero(heroId);
    if (!spawner || !runner || !hero) return;
    const PlayerRef dummyRef = PlayerRef::FromId(FirstDummyId + _dummyCount);
    ++_dummyCount;
    spawner->SpawnHero(heroId, hero->DefaultSkin, dummyRef, &runner->Object());
}

void TestRoomData::DespawnAllDummyHero() {
    // Uses a copy of the list, because DespawnObject changes the list.
    for (OVHeroController* runner : std::vector(AgentManager::AllAgents())) {
        const bool isDummy = !PlayerManager::Get(runner->GetPlayerRef());
        if (isDummy) runner->DespawnObject();
    }
}

// ----------------------------------------------------------------------------- objects and effects

// Returns the closest cell in front of the runner that has no object and is at least 3 cells away.
static Vector2Int FindFreeCell(const LevelSpawner& level, const OVHeroController& runner) {
    constexpr float minDistance = 3;
    const Vector3 position = InFrontOf(runner, minDistance);
    // The feet of a standing runner are on the border between the ground's cell and the one above. Rounding
    // selects the upper cell even if the position is slightly below the border.
    const float roundedY = std::floor(position.y + 0.5f);
    Vector2Int cell{int(std::floor(position.x)), int(roundedY)};
    while (level.GetInteraction(cell)) cell.x += FacesLeft(runner) ? -1 : 1;
    return cell;
}

// Returns a level that contains only an object with default settings, on this cell. Uses the functions of the
// level editor, which also create what belongs to the object, such as the second teleport of a pair.
static UserLevelData CreateLevelWithObject(InteractionType kind, std::string_view subType, Vector2Int cell) {
    EditedMap map;
    const EditedMap::UndoStep undoStep(map);  // the map can only be changed while an UndoStep exists
    const int anyTheme = DataManager::ThemeData.begin()->first;
    map.SetSetup({.ThemeID = anyTheme});  // a map without a theme isn't valid
    // The editor rejects a `cell` that is too far from (0, 0). So the object is created at (0, 0), and the
    // map is saved with another origin. Relative to that origin, the object is on `cell`.
    constexpr Vector2Int objectCell{0, 0};
    ConfirmInteractionPlacement(map, GetDefaultSave(kind, subType), objectCell);
    const Vector2Int newOrigin = objectCell - cell;
    return GetUserLevelDataSaved(map, newOrigin);
}

// Places an object in front of the runner.
void TestRoomData::PlaceObject(InteractionType kind, std::string_view subType) {
    LevelSpawner* level = LoadedScenes().Get<LevelSpawner>();
    const OVHeroController* runner = LocalRunner();
    if (!level || !runner) return;
    const Vector2Int cell = FindFreeCell(*level, *runner);
    level->AddInteractions(CreateLevelWithObject(kind, subType, cell));
}

void TestRoomData::PlaceTemplate(const std::string& key) {
    constexpr float distance = 3;
    constexpr Vector3 aboveGround{0, 0.5f};
    if (const OVHeroController* runner = LocalRunner())
        NetworkRunner::Current()->Spawn(key, InFrontOf(*runner, distance) + aboveGround);
}

constexpr std::string_view EffectFolder = "templates/effects/";

static const EffectData* FindRow(const std::string& path) {
    for (const auto& [id, effect] : DataManager::EffectData)
        if (effect.EffectPath == path) return &effect;
    return nullptr;
}

// Returns the effects that the room can show. Leaves out networked effects without a row in the table of
// effects, because they can't be spawned.
std::vector<std::string> TestRoomData::Effects() {
    std::vector<std::string> paths;
    for (const std::string& key : Assets().Keys<Template>("templates/effects")) {
        const std::string path = key.substr(EffectFolder.size());
        if (FindRow(path) || !IsNetworked(*Assets().Load<Template>(key))) paths.push_back(path);
    }
    return paths;
}

void TestRoomData::ShowEffect(const std::string& path) const {
    const OVHeroController* runner = LocalRunner();
    if (!runner) return;
    if (IsNetworked(*Assets().Load<Template>(std::string(EffectFolder) + path)))
        SpawnEffect(*FindRow(path),
            {.Owner = runner->GetPlayerRef(), .Root = &runner->Object(), .SkillLevel = Level});
    else
        Orvanta::ShowEffect(path, InFrontOf(*runner, /*distance=*/1));
}

// ------------------------------------------------------------------------------------------ levels

void TestRoomData::ChangeMap(std::string key) {
    Assets().Load<DrawnMap>(key);  // throws if the map has errors, so that the room stays as it is
    LevelAssetPathKey = std::move(key);
    ReloadTrack();
    _returnPosition.reset();  // the runner begins at the start of the new map
}

void TestRoomData::ReloadTrack() {
    if (const OVHeroController* runner = LocalRunner()) _returnPosition = runner->Object().Position().xy();
    if (IGamePhaseManager* phases = OV::GamePhaseManager->Get()) phases->ChangeState(GamePhase::None);
    GameSceneManager::SetGameScene(SceneType::TEST_ROOM);
}

bool TestRoomData::ReloadChangedContent() {
    if (Assets().UnloadIfChanged().empty()) return false;
    KeepTables();  // keeps the old tables in memory, because screens and players still refer to their rows
    DataManager::Load();
    Post(LanguageEvent{});
    return true;
}

}  // namespace Orvanta

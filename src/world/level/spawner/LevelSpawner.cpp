/*
 * Turns a map into objects in the scene, in steps that share one spawner component. The theme must
 * be loaded first, because the steps look up templates and styles in it. Placed objects are
 * grouped under pools, which are children of the spawner's object, so a group or the whole level
 * can be removed by destroying one parent. Ground pieces get their positions from GetCellCenter,
 * which turns a cell and a size into a point in the scene. Once the level is built, the spawner
 * also answers where players start and what stands on a cell.
 */
#include "level/spawner/LevelSpawner.h"

#include "assets/Assets.h"
#include "core/Text.h"
#include "data/maps/ThemeData.h"
#include "level/objects/IInteractionObject.h"
#include "level/spawner/LevelObject.h"
#include "level/theme/UserThemController.h"
#include "match/GameModeManager.h"
#include "match/players/PlayerManager.h"
#include "match/spawning/OVHeroSpawner.h"
#include "objects/GameObject.h"
#include "show/Visual.h"

namespace Orvanta {

REGISTER_COMPONENT(LevelSpawner)

constinit const std::array<LevelSpawner::Step, 7> LevelSpawner::Steps = {{
    {"Spawning BackGround", &LevelSpawner::SpawnBackGround},
    {"Spawning Level", &LevelSpawner::SpawnLevel},
    {"Spawning CheckPoint", &LevelSpawner::SpawnCheckPoint},
    {"Spawning Interaction", &LevelSpawner::SpawnInteraction},
    {"Spawning Decoration", &LevelSpawner::SpawnDecoration},
    {"Spawning SpawnPoint", &LevelSpawner::SpawnSpawnPoint},
    {"Spawning BotTriggers", &LevelSpawner::SpawnBotTrigger},
}};

LevelSpawner& LevelSpawner::Build(const UserLevelData& levelData) {
    GameObject& object = GameObject::Create("LevelSpawner");
    LevelSpawner& level = object.Add<LevelSpawner>();
    try {
        // If the theme isn't in the table, Theme() throws in the first step.
        if (const ThemeData* theme = DataManager::ThemeData.Find(levelData.ThemeID))
            level._targetThemeData = Assets().Load<UserThemeData>(theme->ThemeDataPath);
        for (const Step& step : Steps) {
            // A step only waits at its end, to let a loading screen update. So all its objects exist when the
            // call returns, and the task needn't be awaited.
            const Task<> task = (level.*step.Spawn)(levelData);
            // A step keeps its error in the task. Without this call, the next step would run on a
            // half-built level.
            task.ThrowIfFailed();
        }
    } catch (...) {
        // The pools and the background are children of this object, so a failed build leaves none
        // of them behind.
        object.Destroy();
        throw;
    }
    return level;
}

// A template can supply its own fallback spawn point; one is created only if it hasn't. Assigning
// the callback replaces the previous one, so the spawner created last places the runners.
void LevelSpawner::OnCreated() {
    if (!_spawnPoint) _spawnPoint = &GameObject::Create("SpawnPoint", &Object());
    // OVHeroSpawner calls this callback to place a runner. `level` is null if this spawner has been
    // destroyed.
    *OVHeroSpawner::GetSpawnPoint = [level = Ref(this)](PlayerRef player) -> GameObject* {
        const Participant* participant = PlayerManager::Get(player);
        return level && participant ? level->GetPlayerSpawnPoint(player, participant->LastRank) : nullptr;
    };
}

GameObject* LevelSpawner::GetPlayerSpawnPoint(PlayerRef player, int rank) const {
    return GameModeManager::Instance().GetSpawnPoint(
        player, rank, _spawnPointPool.Get(), _startingPoint.Get(), _spawnPoint.Get());
}

// Finds an object only by the cell in its record. One that covers 2 by 1 cells from 3, 0 isn't
// found at 4, 0.
GameObject* LevelSpawner::GetInteraction(Vector2Int cell) const {
    const auto found = _interactionsByGrid.find({cell.x, cell.y});
    return found == _interactionsByGrid.end() ? nullptr : found->second.Get();
}

// Pools that don't exist are skipped. The index by cell is emptied too, because SetUpInteraction
// would otherwise refuse new objects on the cells of destroyed ones.
void LevelSpawner::ClearPool() {
    for (Ref<GameObject>* pool : {&_levelPool, &_checkpointPool, &_interactionPool, &_decorationPool,
             &_spawnPointPool, &_botTriggerPool}) {
        if (*pool) (*pool)->Destroy();
        *pool = nullptr;
    }
    _interactionsByGrid.clear();
}

// Doesn't destroy a pool that `pool` already refers to. Before a step is repeated, ClearPool has
// to remove the old objects, or both sets stay in the scene.
GameObject& LevelSpawner::CreatePool(Ref<GameObject>& pool, std::string name) {
    pool = &GameObject::Create(std::move(name), &Object());
    return *pool;
}

// ------------------------------------------------------------------------------------------- places

Vector2 LevelSpawner::GetObjectOffset(const LevelObject& object) const {
    return GetCellCenter(Vector2Int(), object.Size()).xy();
}
Vector2 LevelSpawner::GetDecorationOffset(const Decoration& decoration) const {
    return GetCellCenter(Vector2Int(), decoration.Size()).xy();
}
Vector3 LevelSpawner::GetCellCenter(const LevelObject& object, Vector2Int cell) const {
    return GetCellCenter(cell, object.Size());
}
Vector3 LevelSpawner::GetCellCenter(const Decoration& decoration, Vector2Int cell) const {
    return GetCellCenter(cell, decoration.Size());
}
// Half the size is added before scaling. For the cell -2, 3, the size 3, 1 and cells of size 1,
// the center is -0.5, 3.5.
Vector3 LevelSpawner::GetCellCenter(Vector2Int cell, Vector2Int size) const {
    return {_cellSize.x * (float(cell.x) + float(size.x) * 0.5f),
        _cellSize.y * (float(cell.y) + float(size.y) * 0.5f)};
}
Vector3 LevelSpawner::GetInteractionCenter(const Core::IGridObject& object, Vector2Int cell) const {
    return GetCellCenter(cell, object.Grid());
}
// Only the cell is scaled. With cells of size 2, the cell 3, 1 and the size 1, 1 give 6.5, 2.5,
// where GetCellCenter would give 7, 3.
Vector3 LevelSpawner::GetInteractionCenter(const Core::IGridObject&, Vector2Int cell, Vector2Int size) const {
    return {float(size.x) * 0.5f + _cellSize.x * float(cell.x),
        float(size.y) * 0.5f + _cellSize.y * float(cell.y)};
}
Vector3 LevelSpawner::GetSpawnPointCenter(Vector2Int cell) const {
    return {_cellSize.x * (float(cell.x) + 0.5f), _cellSize.y * float(cell.y)};
}

// ------------------------------------------------------------------------------- theme and ground

Task<> LevelSpawner::LoadThemeData(const UserLevelData& levelData) {
    const ThemeData* theme = DataManager::ThemeData.Find(levelData.ThemeID);
    // An unknown theme isn't an error yet; Theme() throws when a step first needs it.
    if (!theme) co_return;
    // `levelData` may be gone after this wait, so it is used only before it.
    _targetThemeData = co_await Assets().LoadAsync<UserThemeData>(theme->ThemeDataPath);
}

const UserThemeData& LevelSpawner::Theme() const {
    if (!_targetThemeData) throw std::runtime_error("The level's theme is not in the table ThemeData");
    return *_targetThemeData;
}

Task<> LevelSpawner::SpawnBackGround(const UserLevelData& levelData) {
    for (const Ref<GameObject>& sceneObject : {_bgLight, _directionLight, _bgRoot})
        if (sceneObject) sceneObject->Destroy();  // the theme's background replaces it
    if (!Theme().BackgroundObjectReference) co_return;
    GameObject& background = Theme().BackgroundObjectReference->Create(&Object());
    *Background = background.Get<Visual>();
    Scenery::Of(levelData, Theme()).ShowIn(background);
    if (UserThemController* controller = background.GetInChildren<UserThemController>(Inactive::Include))
        controller->SetBackgroundEnable(false);
}

// Returns the style with this id. If there is none, throws an error that contains `groundName`.
static const UserBrushStyle& StyleAt(
    const std::vector<UserBrushStyle>& styles, int32_t id, const char* groundName) {
    // With 3 styles, the ids 0 to 2 pass, while -1 and 3 throw.
    if (id < 0 || size_t(id) >= styles.size())
        throw std::runtime_error(
            Format("The theme has no {0} of style {1}, only {2} styles", groundName, id, styles.size()));
    return styles[size_t(id)];
}

// The size of a piece is known only from the LevelObject of its copy, so the callback works out
// the position.
void LevelSpawner::PlaceGround(const UserBrushStyle& style, Vector2Int cell) const {
    style.TargetObjectReference->Create(_levelPool.Get(), [&](GameObject& copy) {
        const LevelObject* object = copy.Get<LevelObject>();
        if (!object)
            throw std::runtime_error(Format("'{0}' of the theme's brush needs a LevelObject", style.Name));
        copy.SetPosition(GetCellCenter(*object, cell));
    });
}

Task<> LevelSpawner::SpawnLevel(const UserLevelData& levelData) {
    CreatePool(_levelPool, "LevelPool");
    const UserThemeData& theme = Theme();
    // A tile's cell is used as a cell of the whole map, so nothing is added for the chunk.
    for (const ChunkSave& chunk : levelData.ChunkSaves)
        for (const TileSave& tile : chunk.TileSaves)
            PlaceGround(StyleAt(theme.TileBrush.UserBrushStyles, tile.ID, "tile"), tile.Grid);
    for (const WireSave& wire : levelData.WireSaves)
        PlaceGround(StyleAt(theme.WireBrush.UserWireStyles, wire.ID, "wire"), wire.Grid);
    for (const ClimbSave& climb : levelData.ClimbSaves)
        PlaceGround(StyleAt(theme.ClimbBrush.UserClimbStyles, climb.ID, "wall to climb"), climb.Grid);
    SpawnAbyss(levelData);
    *Music = theme.Music;
    // The grappling wire attaches to wire bars and to blocks that drop. If a level has neither, players get
    // no button for the wire.
    *ExistWireBlock = !levelData.WireSaves.empty() || !levelData.TouchDropBlockSaves.empty();
    GameModeManager::Instance().SetLevelMode(levelData);
    // Makes this function a coroutine, so errors thrown above end up in the task.
    co_return;
}

}  // namespace Orvanta

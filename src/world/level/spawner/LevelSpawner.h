#pragma once

#include <array>
#include <map>

#include "core/GameInstance.h"
#include "core/Vector.h"
#include "level/format/UserLevelData.h"
#include "level/theme/UserThemeData.h"
#include "network/PlayerRef.h"
#include "objects/Component.h"
#include "tasks/Task.h"

namespace Orvanta {

class Decoration;
class IInteractionObject;
class LevelObject;
class Visual;
namespace Core {
class IGridObject;
}

// Builds a level from a map. To build all of it at once, in the active scene:
//
//     LevelSpawner& level = LevelSpawner::Build(map);
//     GameObject* start = level.GetPlayerSpawnPoint(player);
//
// A scene that displays the progress of loading calls LoadThemeData and then the functions in `Steps` one by
// one. Every peer builds the level for itself. Destroying the spawner's object removes the level.
class LevelSpawner final : public Component {
public:
    static LevelSpawner& Build(const UserLevelData& levelData);

    // True if the latest level has something that the wire can attach to.
    static inline PerGameInstance<bool> ExistWireBlock;
    // The music of the latest level, the id of a row in Sounds.tsv.
    static inline PerGameInstance<int> Music;
    // The background of the latest level, which also sets the light.
    static inline PerGameInstance<Ref<Visual>> Background;

    // --- The steps of building a level. `levelData` must exist until the call has returned, but needn't
    // exist until the task is done. Errors are reported through the task.
    Task<> LoadThemeData(const UserLevelData& levelData);
    Task<> SpawnBackGround(const UserLevelData& levelData);
    Task<> SpawnLevel(const UserLevelData& levelData);
    Task<> SpawnCheckPoint(const UserLevelData& levelData);
    Task<> SpawnInteraction(const UserLevelData& levelData);
    Task<> SpawnDecoration(const UserLevelData& levelData);
    Task<> SpawnSpawnPoint(const UserLevelData& levelData);
    Task<> SpawnBotTrigger(const UserLevelData& levelData);
    struct Step {
        const char* Name;  // for the log
        Task<> (LevelSpawner::*Spawn)(const UserLevelData&);
    };
    // All steps that follow LoadThemeData, in the order in which they must run.
    static const std::array<Step, 7> Steps;

    // Places the objects of a map. Can also add objects to a level that is already built.
    void AddInteractions(const UserLevelData& levelData);

    void ClearPool();  // removes everything except the background

    // Returns where a player's runner starts, which depends on the game mode. `rank` is the player's rank in
    // the last round, or 0 in the first round.
    GameObject* GetPlayerSpawnPoint(PlayerRef player, int rank = 0) const;
    // The map's first spawn point, where the race starts in most modes. Null if the map has none.
    GameObject* StartingPoint() const { return _startingPoint.Get(); }

    // Returns the object that the map has placed on this cell, or null.
    GameObject* GetInteraction(Vector2Int cell) const;

    // --- Positions in the scene. Cells are counted from the middle of the map. `cell` is the lower left one
    // of the cells that an object covers.
    Vector2 GetObjectOffset(const LevelObject& object) const;
    Vector2 GetDecorationOffset(const Decoration& decoration) const;
    Vector3 GetCellCenter(const LevelObject& object, Vector2Int cell) const;
    Vector3 GetCellCenter(const Decoration& decoration, Vector2Int cell) const;
    Vector3 GetCellCenter(Vector2Int cell, Vector2Int size) const;
    Vector3 GetCheckPointCenter(Vector2Int cell) const { return GetCellCenter(cell, {1, 1}); }
    Vector3 GetInteractionCenter(Vector2Int cell) const { return GetCellCenter(cell, {1, 1}); }
    Vector3 GetInteractionCenter(const Core::IGridObject& object, Vector2Int cell) const;
    // Returns the center of a rectangle that begins at the lower left corner of the cell. Here, `size` is in
    // units of the scene, not in cells.
    Vector3 GetInteractionCenter(const Core::IGridObject& /*unused*/, Vector2Int cell, Vector2Int size) const;
    Vector3 GetSpawnPointCenter(Vector2Int cell) const;  // at the bottom of the cell
    Vector3 GetBotTriggerCenter(Vector2Int cell) const { return GetSpawnPointCenter(cell); }

private:
    void OnCreated() override;

    const UserThemeData& Theme() const;
    GameObject& CreatePool(Ref<GameObject>& pool, std::string name);
    void PlaceGround(const UserBrushStyle& style, Vector2Int cell) const;
    void SpawnAbyss(const UserLevelData& levelData);

    // --- Interactions.cpp
    const InteractionData* FindAndPrepareEntry(InteractionType type, size_t count) const;
    Vector3 PositionFor(const GameObject& object, Vector2Int cell) const;
    template <class Save>
    IInteractionObject& SetUpInteraction(GameObject& object, const Save& save);
    template <class Save>
    void InstantiateInteractionsOfType(InteractionType type, const std::vector<Save>& saves);
    template <class Save>
    void InstantiateInteractionsOfNetworkObject(InteractionType type, const std::vector<Save>& saves);
    template <class Connection>
    void ConnectInteractions(const std::vector<Connection>& connections) const;

    Vector3 _cellSize{1, 1, 2.5f};
    Ref<GameObject> _spawnPoint;  // where runners start if the game mode finds no other spawn point
    Ref<GameObject> _bgLight, _directionLight, _bgRoot;  // the scene's own, which the background replaces
    TEMPLATE_FIELDS(_cellSize, _spawnPoint, _bgLight, _directionLight, _bgRoot)

    Asset<UserThemeData> _targetThemeData;
    Ref<GameObject> _startingPoint;
    Ref<GameObject> _levelPool, _checkpointPool, _interactionPool, _decorationPool, _spawnPointPool,
        _botTriggerPool;
    std::map<std::pair<int, int>, Ref<GameObject>> _interactionsByGrid;  // by the x and y of the cell
    PlayerRef _nextNpcPlayer{100};  // every NPC gets a PlayerRef of its own
};

}  // namespace Orvanta

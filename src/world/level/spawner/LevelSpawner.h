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

// Makes a map into a level to play in. At once, in the active scene:
//
//     LevelSpawner& level = LevelSpawner::Build(map);
//     GameObject* start = level.GetPlayerSpawnPoint(player);
//
// A scene that shows its progress takes the steps one by one, the theme first. Every peer builds the same level
// for itself; to destroy the spawner's object takes it away.
class LevelSpawner final : public Component {
public:
    static LevelSpawner& Build(const UserLevelData& levelData);

    // Whether the latest level has something for the wire to catch.
    static inline const PerGame<bool> ExistWireBlock;
    // What its theme plays to a race, a row of Sounds.tsv.
    static inline const PerGame<int> Music;
    // What one sees behind it, and so the light that it stands in.
    static inline const PerGame<Ref<Visual>> Background;

    // --- the steps. Each reads the map before it returns, and what went wrong is an error of its task.
    Task<> LoadThemeData(const UserLevelData& levelData);
    Task<> SpawnBackGround(const UserLevelData& levelData);
    Task<> SpawnLevel(const UserLevelData& levelData);
    Task<> SpawnCheckPoint(const UserLevelData& levelData);
    Task<> SpawnInteraction(const UserLevelData& levelData);
    Task<> SpawnDecoration(const UserLevelData& levelData);
    Task<> SpawnSpawnPoint(const UserLevelData& levelData);
    Task<> SpawnBotTrigger(const UserLevelData& levelData);
    // All that follow the theme, in their order.
    using Step = Task<> (LevelSpawner::*)(const UserLevelData&);
    static const std::array<Step, 7> Steps;

    // More of them, while the level is there.
    void AddInteractions(const UserLevelData& levelData);

    void ClearPool();  // takes all of it away but the background

    // Where a player's runner starts, by the rules of the mode. The rank is that of the last round, 0 before it.
    GameObject* GetPlayerSpawnPoint(PlayerRef player, int rank = 0) const;
    // Where the race starts; none if the map has no spawn point.
    GameObject* StartingPoint() const { return _startingPoint.Get(); }

    // The object that the map places on a cell, for those that work together; none if there is none.
    GameObject* GetInteraction(Vector2Int cell) const;

    // --- where things stand. Cells are counted from the map's middle; a block is placed by its lower left cell.
    Vector2 GetObjectOffset(const LevelObject& object) const;
    Vector2 GetDecorationOffset(const Decoration& decoration) const;
    Vector3 GetCellCenter(const LevelObject& object, Vector2Int cell) const;
    Vector3 GetCellCenter(const Decoration& decoration, Vector2Int cell) const;
    Vector3 GetCellCenter(Vector2Int cell, Vector2Int size) const;
    Vector3 GetCheckPointCenter(Vector2Int cell) const { return GetCellCenter(cell, {1, 1}); }
    Vector3 GetInteractionCenter(Vector2Int cell) const { return GetCellCenter(cell, {1, 1}); }
    Vector3 GetInteractionCenter(const Core::IGridObject& object, Vector2Int cell) const;
    // Here the size is in units of the world.
    Vector3 GetInteractionCenter(const Core::IGridObject& object, Vector2Int cell, Vector2Int size) const;
    Vector3 GetSpawnPointCenter(Vector2Int cell) const;  // on the ground
    Vector3 GetBotTriggerCenter(Vector2Int cell) const { return GetSpawnPointCenter(cell); }

private:
    void OnCreated() override;

    const UserThemeData& Theme() const;
    GameObject& NewPool(Ref<GameObject>& pool, std::string name);
    void Place(const UserBrushStyle& style, Vector2Int cell) const;
    void SpawnAbyss(const UserLevelData& levelData);

    // --- Interactions.cpp
    const InteractionData* PrepareKind(InteractionType type, size_t count) const;
    Vector3 PlaceOf(const GameObject& object, Vector2Int cell) const;
    template <class Save>
    IInteractionObject& SetUp(GameObject& object, const Save& save);
    template <class Save>
    void InstantiateInteractionsOfType(InteractionType type, const std::vector<Save>& saves);
    template <class Save>
    void InstantiateInteractionsOfNetworkObject(InteractionType type, const std::vector<Save>& saves);
    template <class Connection>
    void Connect(const std::vector<Connection>& connections) const;

    Vector3 _cellSize{1, 1, 2.5f};
    Ref<GameObject> _spawnPoint;                         // for those who have no better one
    Ref<GameObject> _bgLight, _directionLight, _bgRoot;  // the scene's own, until the theme's come
    TEMPLATE_FIELDS(_cellSize, _spawnPoint, _bgLight, _directionLight, _bgRoot)

    Asset<UserThemeData> _targetThemeData;
    Ref<GameObject> _startingPoint;
    Ref<GameObject> _levelPool, _checkpointPool, _interactionPool, _decorationPool, _spawnPointPool,
        _botTriggerPool;
    std::map<std::pair<int, int>, Ref<GameObject>> _interactionsByGrid;
    PlayerRef _nextNpc{100};  // each has a player's number of its own
};

}  // namespace Orvanta

#include "core/EnumNames.h"
#include "core/Text.h"
#include "foundations/DebugPrint.h"
#include "level/objects/IInteractionObject.h"
#include "level/objects/gates/WaygateManager.h"
#include "level/objects/moving/InteractionRail.h"
#include "level/spawner/LevelSpawner.h"
#include "match/GameManager.h"
#include "match/pools/LoadEffect.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"

namespace Orvanta {

static void LoadEffects(const InteractionData& entry) {
    for (const int id : entry.EffectIds) LoadEffect(id);
    if (IEffectPoolManager* pool = OV::EffectPoolManager->Get())
        for (const std::string& path : entry.EffectPaths) pool->MakePool(path);
}

// Returns the theme's entry for this type of object, after loading the effects that the entry lists. Returns
// null if the theme has no entry or if there are no objects to place.
const InteractionData* LevelSpawner::FindAndPrepareEntry(InteractionType type, size_t count) const {
    if (count == 0) return nullptr;
    const InteractionData* entry = Theme().Find(type);
    if (entry)
        LoadEffects(*entry);
    else
        DebugPrint::LogWarning(
            "LevelSpawner", "The theme has no {0}: {1} of the map are left out.", EnumName(type), count);
    return entry;
}

Vector3 LevelSpawner::PositionFor(const GameObject& object, Vector2Int cell) const {
    const Core::IGridObject* sized = object.Get<Core::IGridObject>();
    return sized ? GetInteractionCenter(*sized, cell) : GetInteractionCenter(cell);
}

template <class Save>
IInteractionObject& LevelSpawner::SetUpInteraction(GameObject& object, const Save& save) {
    auto* reader = object.Get<IFromInteractionSave<Save>>();
    auto* interaction = object.Get<IInteractionObject>();
    if (!reader || !interaction)
        throw std::runtime_error(
            Format("'{0}' can't be placed by maps: it needs an IInteractionObject that reads their data",
                object.Name()));
    reader->SetUserData(save);
    interaction->SetRunner(NetworkRunner::Current());
    const Vector2Int cell = save.Grid;
    if (!_interactionsByGrid.emplace(std::pair(cell.x, cell.y), &object).second)
        throw std::runtime_error(Format("The map has two objects on the cell {0}, {1}", cell.x, cell.y));
    return *interaction;
}

template <class Save>
void LevelSpawner::InstantiateInteractionsOfType(InteractionType type, const std::vector<Save>& saves) {
    const InteractionData* entry = FindAndPrepareEntry(type, saves.size());
    if (!entry) return;
    const Quaternion notRotated;
    for (const Save& save : saves) {
        GameObject& object = entry->PrefabReference->Create(_interactionPool.Get(),
            [&](GameObject& copy) { copy.SetPose(PositionFor(copy, save.Grid), notRotated); });
        SetUpInteraction(object, save).OnPlaced(*this, save.Grid);
    }
}

// Places NPCs. They are network objects: the authority spawns them, and the session creates them on the other
// peers.
template <class Save>
void LevelSpawner::InstantiateInteractionsOfNetworkObject(
    InteractionType type, const std::vector<Save>& saves) {
    const InteractionData* entry = FindAndPrepareEntry(type, saves.size());
    NetworkRunner* runner = NetworkRunner::Current();
    if (!entry || !runner || !runner->IsServer()) return;
    for (const Save& save : saves) {
        IInteractionObject* interaction = nullptr;
        const auto setUp = [&](NetworkObject& spawned) {
            GameObject& object = spawned.Object();
            // An NPC stands at the bottom of its cell.
            object.SetPosition(PositionFor(object, save.Grid) - Vector3{0, _cellSize.y * 0.5f});
            interaction = &SetUpInteraction(object, save);
        };
        const Vector3 unusedPosition;  // `setUp` sets the position, which depends on the size of the object
        const Quaternion notRotated;
        runner->Spawn(entry->PrefabReference.Name, unusedPosition, notRotated, _nextNpcPlayer, setUp);
        if (interaction) interaction->OnPlaced(*this, save.Grid);
        ++_nextNpcPlayer.Raw;
    }
}

template <class Connection>
void LevelSpawner::ConnectInteractions(const std::vector<Connection>& connections) const {
    for (const Connection& connection : connections) {
        const GameObject* start = GetInteraction(connection.StartGrid);
        GameObject* end = GetInteraction(connection.EndGrid);
        if (start && end) start->Get<IInteractionObject>()->ConnectTo(*end);
    }
}

// Returns false in matches that don't count super coins, because the coins would mislead players there. Only
// stages count them. In the level editor and in the test room, coins can be tried out.
static bool ShouldPlaceSuperCoins() {
    const GameManager* match = GameManager::Instance->Get();
    // The test room is still loading while its level is placed, so it isn't the current scene yet.
    const bool isInTestRoom = GameSceneManager::NextOrCurrentSceneType() == SceneType::TEST_ROOM;
    const bool isMapTest = GameSceneManager::IsEditorScene() || isInTestRoom;
    const bool isInMatch = match && match->IsSpawned() && !isMapTest;
    return !isInMatch || GameManager::Room().MatchType == MatchType::Stage;
}

// Returns whether AddInteractions should place the map's objects of this type.
static bool ShouldPlaceInteractions(InteractionType type) {
    switch (type) {
        using enum InteractionType;
        case CheckPoint:
        case SpawnPoint:
        case BotTrigger:
            return false;  // other steps of LevelSpawner place them
        case InstantBoost:
            return false;  // map files can contain instant boosts, but they are never placed
        case SuperCoin:
            return ShouldPlaceSuperCoins();
        default:
            return true;
    }
}

static void ApplyThemeToWaygateKeys(WaygateManager& waygates, const UserThemeData& theme) {
    waygates.RegisterWaygateKeyIndicators(theme.WaygateKeyIndicatorReference);
    waygates.RegisterWaygateKeyDropObject(theme.WaygateKeyDropObjectReference.Name);
}

Task<> LevelSpawner::SpawnInteraction(const UserLevelData& levelData) {
    CreatePool(_interactionPool, "InteractionPool");
    AddInteractions(levelData);
    co_return;
}

void LevelSpawner::AddInteractions(const UserLevelData& levelData) {
    ForEachKind(levelData, [this]<class Save>(InteractionType type, const std::vector<Save>& saves) {
        const bool isPlacedLater = type == InteractionType::Rail;
        if (isPlacedLater || !ShouldPlaceInteractions(type)) return;
        if constexpr (std::is_same_v<Save, UserNpcSave>)
            InstantiateInteractionsOfNetworkObject(type, saves);
        else
            InstantiateInteractionsOfType(type, saves);
    });
    if (WaygateManager* waygates = WaygateManager::Instance->Get())
        ApplyThemeToWaygateKeys(*waygates, Theme());
    // The rails come after all objects that can ride on them.
    InstantiateInteractionsOfType(InteractionType::Rail, levelData.InteractionRailSaves);
    InteractionRail::ConnectAll(*this, levelData);
    ConnectInteractions(levelData.PathBlockerConnections);
    ConnectInteractions(levelData.TeleportAreaConnections);
    ConnectInteractions(levelData.WaygateConnections);
}

}  // namespace Orvanta

/*
 * Shows posing runners at the start of the edited map, each under a parent object that marks its
 * place. StandAtStart hides them if the map has no start or there is no local player. Otherwise it
 * lets CreateRunners replace the models if the hero, skin or count differs, and then positions the
 * places anew on each call.
 */
#include "level/editor/StartingRunners.h"

#include "data/heroes/HeroData.h"
#include "level/editor/CellArea.h"
#include "match/players/InactivePlayer.h"
#include "match/players/PlayerManager.h"
#include "match/stages/PosingRunner.h"
#include "objects/GameObject.h"
#include "objects/templates/Template.h"

namespace Orvanta {

REGISTER_COMPONENT(StartingRunners)

void StartingRunners::StandAtStart(const EditedMap& map) {
    const std::optional<Vector2Int> startCell = map.Setup().SpawnPoint;
    const PlacedObject* startObject = startCell ? map.Find<PlacedObject>(*startCell) : nullptr;
    const Participant* player = PlayerManager::Local();
    Object().SetActive(startObject && player);
    if (!startObject || !player) return;

    const auto& start = std::get<UserSpawnPointSave>(startObject->Save);
    const auto& runnerOffsets = start.SubPoints;  // of four runners, beginning with the player's
    const bool hasRivals = map.Setup().ModeType == ModeType::Main;
    const size_t runnerCount = hasRivals ? runnerOffsets.size() : 1;
    CreateRunners(player->HeroID, player->SkinID, runnerCount);

    constexpr Vector2 fromMiddleToFloor{0, -0.5f};  // of a cell
    const int facing = start.Direction == SpawnPointDirection::Left ? -1 : 1;
    // There can be fewer places than offsets, because CreateRunners adds no more rivals than there
    // are other playable heroes.
    for (size_t i = 0; i < _runnerPlaces.size(); ++i) {
        constexpr Grid atStart{0, 0};  // for runners to whom the map gives no offset
        const Vector2Int offset = runnerOffsets[i].value_or(atStart);
        // Offsets are mirrored if the start faces left: from a start on (10, 4), the offset (2, 0)
        // leads to (8, 4).
        const Vector2Int cell = *startCell + Vector2Int{facing * offset.x, offset.y};
        _runnerPlaces[i]->SetPose(
            CellArea{cell}.Middle() + fromMiddleToFloor, Quaternion::Look({float(facing), 0}));
    }
}

void StartingRunners::CreateRunners(int heroId, int skinId, size_t count) {
    const bool areUnchanged = heroId == _heroId && skinId == _skinId && count == _runnerPlaces.size();
    if (areUnchanged) return;
    _heroId = heroId;
    _skinId = skinId;
    for (const Ref<GameObject>& place : _runnerPlaces) place->Destroy();
    _runnerPlaces.clear();
    const Template& runnerTemplate = *_runner;
    const auto addRunner = [&](int hero, int skin) {
        GameObject& place = GameObject::Create("Place", &Object());
        _runnerPlaces.push_back(&place);
        CreatePosingRunner(runnerTemplate, {.HeroID = hero, .SkinID = skin}, place);
    };
    // The player's runner comes first, because places and offsets are matched by index.
    addRunner(heroId, skinId);
    // Skips the player's own hero, so that no rival looks like a second player, and stops adding
    // once `count` is reached.
    for (const HeroData& rival : DataManager::AllHeroes())
        if (rival.Playable && rival.ID != heroId && _runnerPlaces.size() < count)
            addRunner(rival.ID, rival.DefaultSkin);
}

}  // namespace Orvanta

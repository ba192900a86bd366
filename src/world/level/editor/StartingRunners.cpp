#include "level/editor/StartingRunners.h"

#include "data/heroes/HeroData.h"
#include "level/editor/CellArea.h"
#include "match/players/InactivePlayer.h"
#include "match/players/PlayerManager.h"
#include "objects/templates/Template.h"
#include "match/stages/PosingRunner.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(StartingRunners)

void StartingRunners::StandAtStart(const EditedMap& map) {
    const std::optional<Vector2Int> cell = map.Setup().SpawnPoint;
    const PlacedObject* object = cell ? map.Find<PlacedObject>(*cell) : nullptr;
    const Participant* player = PlayerManager::Local();
    Object().SetActive(object && player);
    if (!object || !player) return;

    const auto& start = std::get<UserSpawnPointSave>(object->Save);
    Invite(
        player->HeroID, player->SkinID, map.Setup().ModeType == ModeType::Main ? start.SubPoints.size() : 1);
    const int facing = start.Direction == SpawnPointDirection::Left ? -1 : 1;
    for (size_t i = 0; i < _places.size(); ++i) {
        const Vector2Int away = start.SubPoints[i].value_or(Grid());
        const CellArea place{*cell + Vector2Int{facing * away.x, away.y}};
        _places[i]->SetPose(place.Middle() - Vector2{0, 0.5f}, Quaternion::Look({float(facing), 0}));
    }
}

void StartingRunners::Invite(int heroId, int skinId, size_t count) {
    if (heroId == _heroId && skinId == _skinId && count == _places.size()) return;
    _heroId = heroId;
    _skinId = skinId;
    for (const Ref<GameObject>& place : _places) place->Destroy();
    _places.clear();
    const auto add = [this](int hero, int skin) {
        _places.push_back(&GameObject::Create("Place", &Object()));
        CreatePosingRunner(*_runner, {.HeroID = hero, .SkinID = skin}, *_places.back());
    };
    add(heroId, skinId);
    for (const HeroData& rival : DataManager::AllHeroes())
        if (rival.Playable && rival.ID != heroId && _places.size() < count) add(rival.ID, rival.DefaultSkin);
}

}  // namespace Orvanta

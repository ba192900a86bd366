#pragma once

#include <vector>

#include "core/Color.h"
#include "level/format/Connections.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/moving/ClockworkObject.h"
#include "level/objects/moving/EndlessWay.h"

namespace Orvanta {

class Collider;
struct UserLevelData;

// A rail between two cells. It moves the object that the map attaches to its center, the passenger, to and
// fro, and on along the rails that begin where this one ends.
class InteractionRail final : public ClockworkObject, public IFromInteractionSave<UserInteractionRailSave> {
public:
    // Attaches the passengers of all rails. Called when all objects of the map are placed.
    static void ConnectAll(const LevelSpawner& level, const UserLevelData& map);

private:
    void SetUserData(const UserInteractionRailSave& save) override;
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    void Rest() override;
    void Work(float time) override;
    Vector3 PlaceAt(float time) const override;  // of the passenger

    float PatrolTime() const;  // seconds from one end to the other
    Vector2Int Center() const { return {(_start.x + _end.x) / 2, (_start.y + _end.y) / 2}; }
    void Carry(GameObject& object, const RailConnection& how, const std::vector<InteractionRail*>& rails);

    Color _slow, _normal, _fast;
    TEMPLATE_FIELDS(_slow, _normal, _fast)

    Vector2Int _start, _end;
    InteractionRailMode _mode = {};
    Vector3 _from, _to;  // the positions of both ends

    Ref<GameObject> _passenger;
    EndlessWay _way;         // of the passenger, also along other rails
    Ref<Collider> _solid;    // of the passenger; null if nothing can stand on it
    Vector3 _home, _offset;  // the passenger's initial position, and its offset from the rail
    Vector3 _last;           // where the rail has last moved the passenger
    bool _startsOnTouch = false;
};

}  // namespace Orvanta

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

// A rail from cell to cell. What the map hangs on its middle goes to and fro along it, and on along the rails that begin where
// it ends.
class InteractionRail final : public ClockworkObject, public IFromInteractionSave<UserInteractionRailSave> {
public:
    // Once everything is placed.
    static void ConnectAll(const LevelSpawner& level, const UserLevelData& map);

private:
    void SetUserData(const UserInteractionRailSave& save) override;
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    void Rest() override;
    void Work(float time) override;
    Vector3 PlaceAt(float time) const override;  // of its passenger

    float PatrolTime() const;  // seconds from one end to the other
    Vector2Int Center() const { return {(_start.x + _end.x) / 2, (_start.y + _end.y) / 2}; }
    void Carry(GameObject& object, const RailConnection& how, const std::vector<InteractionRail*>& rails);

    Color _slow, _normal, _fast;
    TEMPLATE_FIELDS(_slow, _normal, _fast)

    Vector2Int _start, _end;
    InteractionRailMode _mode = {};
    Vector3 _from, _to;  // in the world

    Ref<GameObject> _passenger;
    EndlessWay _way;         // that it makes
    Ref<Collider> _solid;    // that others can stand on
    Vector3 _home, _offset;  // where it was placed, and how far it stands from the rail
    Vector3 _last;           // where the rail has brought it
    bool _startsOnTouch = false;
};

}  // namespace Orvanta

#pragma once

#include <vector>

#include "core/Color.h"
#include "level/format/Connections.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/moving/ClockworkObject.h"
#include "level/objects/moving/LoopingPath.h"

namespace Orvanta {

class Collider;
struct UserLevelData;

// A rail between two cells. The map can attach an object, the passenger, to the center of the rail. The
// passenger moves to and fro on this rail, and also along the rails that begin where this one ends.
class InteractionRail final : public ClockworkObject, public IFromInteractionSave<UserInteractionRailSave> {
public:
    // Attaches the passengers of all rails. Called when all objects of the map are placed.
    static void ConnectAll(const LevelSpawner& level, const UserLevelData& map);

private:
    void SetUserData(const UserInteractionRailSave& save) override;
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    void Reset() override;
    void Update(float time) override;
    Vector3 PositionAt(float time) const override;  // of the passenger

    Color LineColor() const;
    float Speed() const;       // cells a second
    float PatrolTime() const;  // seconds from one end to the other
    Vector2Int CenterCell() const {
        return {(_startCell.x + _endCell.x) / 2, (_startCell.y + _endCell.y) / 2};
    }
    void Attach(
        GameObject& passenger, const RailConnection& connection, const std::vector<InteractionRail*>& rails);
    LoopingPath FindPath(bool isBackward, const std::vector<InteractionRail*>& rails) const;
    bool CanMovePassenger() const;

    Color _slow, _normal, _fast;  // the colours of the line for each speed
    TEMPLATE_FIELDS(_slow, _normal, _fast)

    Vector2Int _startCell, _endCell;
    Vector3 _startPosition, _endPosition;
    InteractionRailMode _mode = {};

    Ref<GameObject> _passenger;
    Ref<Collider> _passengerSolid;  // null if nothing can stand on the passenger
    LoopingPath _path;              // of the passenger, also along other rails
    Vector3 _initialPosition;       // of the passenger
    Vector3 _offset;                // from the path to the passenger
    Vector3 _lastPosition;          // where the rail has last moved the passenger
    bool _startsOnTouch = false;    // the passenger waits for a rider
};

}  // namespace Orvanta

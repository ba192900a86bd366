#pragma once

#include "level/format/InteractionSaves.h"
#include "level/objects/groups/IPressureObject.h"
#include "level/objects/moving/ClockworkObject.h"
#include "level/objects/moving/IDynamicObject.h"

namespace Orvanta {

// A heavy block, two cells wide and high. Runners push it along and ride on it; it slides down slopes and
// falls into pits.
class PushingBlock final : public ClockworkObject,
                           public Core::IGridObject,
                           public IPressureObject,
                           public IDynamicObject,
                           public IFromInteractionSave<UserPushingBlockSave> {
public:
    Vector2Int Grid() const override { return {2, 2}; }
    void TeleportObject(Vector3 place) override;
    bool HasJustArrived() const override;
    Vector3 StartPosition() const { return _startPosition; }
    // Called on clients with the authority's position of the block at the end of a tick.
    void Correct(int tick, Vector3 place);

private:
    void SetUserData(const UserPushingBlockSave&) override {}
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    void Rest() override;
    void Work(float time) override;
    void HangOnRail() override { SetEnabled(false); }  // it neither falls nor can be pushed

    Vector3 AboveOthers(Vector3 place) const;
    int PushingDirection() const;  // -1 to the left, 1 to the right, 0 if neither side wins
    bool Slide(int pushed);
    void Push(float way);  // stops at obstacles
    float PushAside(Vector3 direction, float length) const;
    void Fall();
    float RoomAbove(float way) const;
    void MoveBy(Vector3 way);
    void Share();

    float _movingSpeed = 4, _slopeSpeed = 8, _fallingSpeed = 16;  // cells a second
    int _pushingSoundId = -1;
    TEMPLATE_FIELDS(_movingSpeed, _slopeSpeed, _fallingSpeed, _pushingSoundId)

    Ref<Collider> _solid;
    Vector3 _startPosition;
    Vector3 _shared;     // on the authority: the position that is replicated
    int _arrivedAt = 0;  // the tick of the last teleport
};

}  // namespace Orvanta

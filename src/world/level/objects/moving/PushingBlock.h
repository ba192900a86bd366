#pragma once

#include <vector>

#include "level/format/InteractionSaves.h"
#include "level/objects/groups/IPressureObject.h"
#include "level/objects/moving/ClockworkObject.h"
#include "level/objects/moving/IDynamicObject.h"

namespace Orvanta {

// A heavy block, two cells wide and high. Runners push the block along and ride on it. It slides down slopes
// and falls into pits.
class PushingBlock final : public ClockworkObject,
                           public Core::IGridObject,
                           public IPressureObject,
                           public IDynamicObject,
                           public IFromInteractionSave<UserPushingBlockSave> {
public:
    Vector2Int Grid() const override { return {2, 2}; }
    void TeleportObject(Vector3 position) override;
    bool HasJustArrived() const override;
    Vector3 StartPosition() const { return _startPosition; }
    // Called on clients when they get the authority's state. `authorityPosition` is the block's position on
    // the authority at the end of `tick`.
    void Correct(int tick, Vector3 authorityPosition);

private:
    void SetUserData(const UserPushingBlockSave&) override {}
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    void Reset() override;
    void Update(float time) override;
    // On a rail, the block neither falls nor can be pushed.
    void OnAttachedToRail(ClockworkObject&) override { SetEnabled(false); }

    std::vector<const Collider*> FindObstaclesAt(Vector3 position) const;
    Vector3 AboveOthers(Vector3 position) const;
    int PushingDirection() const;  // -1 to the left, 1 to the right, 0 if neither side wins
    int DownhillDirection() const;
    void TiltModel(int downhillDirection);
    void MoveHorizontally(float displacement);  // negative to the left; stops at obstacles
    struct PushedAgent {
        const Agent* agent;
        float gap;  // between the agent and the block
    };
    // Finds the agents that the block would touch if it moved this far in this direction.
    std::vector<PushedAgent> FindAgentsInFront(Vector3 direction, float distance) const;
    Vector3 AllowedPush(const PushedAgent& pushed, Vector3 direction, float blockDistance) const;
    float DistanceAllowedBy(
        const std::vector<PushedAgent>& agents, Vector3 direction, float wantedDistance) const;
    void PushAgents(const std::vector<PushedAgent>& agents, Vector3 direction, float blockDistance) const;
    void Fall();
    float AllowedRise(float height) const;
    void MoveVertically(float distance);  // negative downwards
    void MoveBy(Vector3 displacement);
    void ReplicatePosition();

    float _movingSpeed = 4, _slopeSpeed = 8, _fallingSpeed = 16;  // cells a second
    int _pushingSoundId = -1;
    TEMPLATE_FIELDS(_movingSpeed, _slopeSpeed, _fallingSpeed, _pushingSoundId)

    Ref<Collider> _solid;
    Vector3 _startPosition;
    Vector3 _replicatedPosition;  // only used on the authority
    int _teleportTick = 0;        // the tick of the last teleport
};

}  // namespace Orvanta

#include "level/objects/moving/PushingBlock.h"

#include <algorithm>
#include <array>

#include "collision/Queries.h"
#include "interfaces/Sounds.h"
#include "level/objects/moving/ConveyorBelt.h"
#include "level/objects/moving/PushingBlockManager.h"
#include "level/objects/moving/Riders.h"
#include "network/NetworkRunner.h"
#include "network/prediction/MovingSolids.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

REGISTER_COMPONENT(PushingBlock)

static constexpr Vector3 Up{0, 1}, Down{0, -1};
static constexpr float Size = 2, HalfSize = 1;  // of the block, in cells
// Most casts and overlap queries use a box that is smaller than the block by this margin on each side. So
// they don't hit objects that the block only touches.
static constexpr float Margin = 0.1f;
// Casts up and down are narrower than the block, so that they don't hit what is beside it.
static constexpr float VerticalCastHalfWidth = 0.8f;

// The layers of the agents that can push the block or be pushed by it.
static const LayerMask& AgentLayers() {
    static const LayerMask layers{"Player", "Npc"};
    return layers;
}

void PushingBlock::OnPlaced(LevelSpawner& level, Vector2Int cell) {
    ClockworkObject::OnPlaced(level, cell);
    _startPosition = _replicatedPosition = Object().Position();
    _solid = FindSolid(Object());
    Solids().Add(Object());
    if (PushingBlockManager* manager = PushingBlockManager::Instance->Get())
        manager->Register(Number(), *this);
}

void PushingBlock::Reset() {
    Solids().Teleport(Object(), _startPosition);
    const Quaternion upright;
    Object().Find("Model")->SetLocalRotation(upright);
    PushingBlockManager* manager = PushingBlockManager::Instance->Get();
    if (!manager || !manager->HasStateAuthority()) return;
    manager->RemovePosition(Number());
    _replicatedPosition = _startPosition;
}

void PushingBlock::Update(float) {
    constexpr float horizontalPart = 0.7071f;  // of a speed along a slope of 45 degrees, like _slopeSpeed
    const int pushingDirection = PushingDirection();
    const int downhillDirection = DownhillDirection();
    TiltModel(downhillDirection);
    const bool isOnSlope = downhillDirection != 0;
    const bool slidesDown = isOnSlope && pushingDirection != -downhillDirection;  // unless pushed uphill
    if (slidesDown)
        MoveHorizontally(
            float(downhillDirection) * _slopeSpeed * NetworkRunner::TickSeconds * horizontalPart);
    else
        MoveHorizontally(float(pushingDirection) * _movingSpeed * NetworkRunner::TickSeconds);
    Fall();
    ReplicatePosition();
}

// ---------------------------------------------------------------------------------------- teleports

// Returns the nearest position at which the block isn't inside a wall. The exit of a teleport can be beside a
// wall, and the block is wider than the exit. Half of the block would then be inside the wall, and runners
// could push it through.
static Vector3 BesideWalls(Vector3 position) {
    constexpr float castHalfWidth = 0.1f;  // a narrow box in the middle of the block is cast to both sides
    constexpr float reach = HalfSize - castHalfWidth;
    for (const float side : {-1.f, 1.f}) {
        const CastHit wall =
            BoxCast(position, {castHalfWidth, HalfSize - Margin}, {side, 0}, reach, "Ground");
        if (wall) position.x -= side * (reach - wall.Distance);
    }
    return position;
}

// Returns the ground and the other blocks that this block would overlap at `position`.
std::vector<const Collider*> PushingBlock::FindObstaclesAt(Vector3 position) const {
    std::array<Ref<Collider>, 16> buffer;
    std::vector<const Collider*> obstacles;
    for (const Ref<Collider>& other :
        OverlapBox(position, {HalfSize - Margin, HalfSize - Margin}, "Ground", buffer))
        if (other != _solid) obstacles.push_back(other.Get());
    return obstacles;
}

// If other blocks are already at `position`, returns the position on top of them, because two blocks in the
// same place would move as one forever. Returns `position` itself if no block is there, or if there is no
// room above the blocks.
Vector3 PushingBlock::AboveOthers(Vector3 position) const {
    const auto findBlockAt = [this](Vector3 place) -> const PushingBlock* {
        for (const Collider* obstacle : FindObstaclesAt(place))
            if (const auto* block = obstacle->Object().Get<PushingBlock>()) return block;
        return nullptr;
    };
    Vector3 highestPosition = position;
    while (const PushingBlock* block = findBlockAt(highestPosition))
        highestPosition.y = block->Object().Position().y + Size;
    const bool hasRoom = FindObstaclesAt(highestPosition).empty();
    return hasRoom ? highestPosition : position;
}

void PushingBlock::TeleportObject(Vector3 position) {
    // BesideWalls casts from `position` and must not hit the block itself. Casts ignore colliders that they
    // touch at their start, so the block moves there first.
    Solids().Teleport(Object(), position);
    Solids().Teleport(Object(), AboveOthers(BesideWalls(position)));
    _teleportTick = NetworkRunner::Current()->Tick();
    ReplicatePosition();  // Update does this too, but isn't called while no runner is near
}

bool PushingBlock::HasJustArrived() const {
    return NetworkRunner::Current()->Tick() <= _teleportTick + 1;
}

// -------------------------------------------------------------------------------------- replication

void PushingBlock::ReplicatePosition() {
    PushingBlockManager* manager = PushingBlockManager::Instance->Get();
    const Vector3 position = Object().Position();
    if (!manager || !manager->HasStateAuthority() || position == _replicatedPosition) return;
    const bool isReplicated = manager->SetPosition(Number(), position);
    if (isReplicated)
        _replicatedPosition = position;
    else
        Object().SetPosition(_replicatedPosition);  // clients couldn't see the block at its new position
}

// Returns the part of `movement` that the block can make from `start` before it reaches an obstacle.
static Vector3 MovementUntilObstacle(Vector3 start, Vector3 movement) {
    static const LayerMask obstacles{"Ground", "Player"};
    const float length = movement.Length();
    if (length == 0) return movement;
    const CastHit obstacle =
        BoxCast(start, {HalfSize - Margin, HalfSize - Margin}, movement, length + Margin, obstacles);
    if (!obstacle) return movement;
    const float allowedLength = std::max(obstacle.Distance - Margin, 0.f);
    return movement * (allowedLength / length);
}

// Corrects the block if this client has predicted a wrong position for the end of a past tick. Moves it to
// the authority's position, and then repeats its movement since that tick, up to the first obstacle.
void PushingBlock::Correct(int tick, Vector3 authorityPosition) {
    constexpr float tolerance = 0.002f;
    const Vector3 movementSinceTick = Solids().MovementSince(Object(), tick);
    const Vector3 predictedPosition = Object().Position() - movementSinceTick;  // at the end of `tick`
    const bool wasPredictedCorrectly = Distance(predictedPosition, authorityPosition) < tolerance;
    if (wasPredictedCorrectly) return;
    Object().SetPosition(authorityPosition);
    const Vector3 unblockedMovement = MovementUntilObstacle(authorityPosition, movementSinceTick);
    Solids().RepeatMovement(Object(), tick, authorityPosition, unblockedMovement);
}

// ------------------------------------------------------------------------------- horizontal movement

// Returns the direction in which most of the agents beside the block push it: -1 to the left, 1 to the right,
// 0 if neither side wins.
int PushingBlock::PushingDirection() const {
    constexpr float reach = 0.1f;
    std::array<Ref<Collider>, 16> buffer;
    const Vector3 center = Object().Position();
    const Vector3 halfExtents{HalfSize + reach, HalfSize - Margin};
    int netPushesToRight = 0;  // negative if more agents push to the left
    for (const Ref<Collider>& other : OverlapBox(center, halfExtents, AgentLayers(), buffer)) {
        const Agent* agent = AgentOf(*other);
        if (!agent || agent->IsDead()) continue;
        const float offsetToAgent = agent->Object().Position().x - center.x;
        const float inputDirection = agent->InputDirection().x;
        const bool isPushing = offsetToAgent * inputDirection < 0;  // the agent runs towards the block
        if (isPushing) netPushesToRight += inputDirection > 0 ? 1 : -1;
    }
    return std::clamp(netPushesToRight, -1, 1);
}

// Returns the direction in which the slope below the block leads down: -1 to the left, 1 to the right, 0 if
// the block doesn't stand on a slope.
int PushingBlock::DownhillDirection() const {
    constexpr int left = -1, right = 1, none = 0;
    constexpr float leftEdge = -0.95f, rightEdge = 0.95f, depth = 1.05f;  // all from the block's center
    // Returns the x of the ground's normal, which points downhill. 0 if the ground is level or out of reach.
    const auto normalXBelow = [this](float x) {
        const CastHit ground = Raycast(Object().Position() + Vector3{x, 0}, Down, depth, "Ground");
        const bool isSlope = ground && ground.Normal.y < 0.99f;
        return isSlope ? ground.Normal.x : 0.f;
    };
    // The block stays upright on a slope (only its model tilts), so only its uphill edge is close to the
    // ground. If the slope leads down to the right, this is the left edge.
    if (normalXBelow(leftEdge) > 0) return right;
    if (normalXBelow(rightEdge) < 0) return left;
    return none;
}

void PushingBlock::TiltModel(int downhillDirection) {
    constexpr float slopeAngle = 45;
    const Quaternion tilt = Quaternion::About({0, 0, 1}, -slopeAngle * float(downhillDirection));
    Object().Find("Model")->SetRotation(tilt);
}

void PushingBlock::MoveHorizontally(float displacement) {
    if (displacement == 0) return;
    const Vector3 direction{displacement > 0 ? 1.f : -1.f, 0};
    const float wantedDistance = std::abs(displacement);
    const CastHit wall = BoxCast(Object().Position(), {HalfSize - Margin, HalfSize - Margin}, direction,
        wantedDistance + Margin, "Ground");
    const float distanceToWall = wall ? std::max(wall.Distance - Margin, 0.f) : Unlimited;
    const float maxDistance = std::min(wantedDistance, distanceToWall);
    const std::vector<PushedAgent> agents = FindAgentsInFront(direction, maxDistance);
    // Any agent can stop the block. So the block's distance is computed before the first agent moves.
    const float allowedDistance = DistanceAllowedBy(agents, direction, maxDistance);
    if (allowedDistance == 0) return;
    PushAgents(agents, direction, allowedDistance);
    MoveBy(direction * allowedDistance);
    Sounds->Play(_pushingSoundId, Object(), SameClipPlayType::Skip);
}

std::vector<PushingBlock::PushedAgent> PushingBlock::FindAgentsInFront(
    Vector3 direction, float distance) const {
    constexpr float skin = 0.01f;  // the gap that stays between an agent and what the agent touches
    std::array<Ref<Collider>, 16> buffer;
    const float halfLength = (HalfSize + distance + skin) / 2;  // from the block's center to its new front
    const Vector3 center = Object().Position() + direction * halfLength;
    std::vector<PushedAgent> found;
    for (const Ref<Collider>& other :
        OverlapBox(center, {halfLength, HalfSize - Margin}, AgentLayers(), buffer)) {
        const Agent* agent = AgentOf(*other);
        if (!agent || agent->IsDead()) continue;
        const Bounds bounds = other->WorldBounds();
        const float distanceToCenter = Dot(bounds.Center - Object().Position(), direction);
        const float distanceToNearSide = distanceToCenter - bounds.Size.x / 2;
        found.push_back({agent, std::max(distanceToNearSide - HalfSize - skin, 0.f)});
    }
    return found;
}

// Returns how far the level lets the agent move if the block moves by `blockDistance` and pushes the agent.
Vector3 PushingBlock::AllowedPush(const PushedAgent& pushed, Vector3 direction, float blockDistance) const {
    const float pushDistance = blockDistance - pushed.gap;
    return AllowedMove(*pushed.agent, direction * pushDistance, *_solid);
}

// Returns how far the block can move until one of the agents in front of it can't give way any more.
float PushingBlock::DistanceAllowedBy(
    const std::vector<PushedAgent>& agents, Vector3 direction, float wantedDistance) const {
    float allowedDistance = wantedDistance;
    for (const PushedAgent& pushed : agents) {
        const bool isReached = allowedDistance > pushed.gap;
        if (!isReached) continue;
        const Vector3 allowedPush = AllowedPush(pushed, direction, allowedDistance);
        allowedDistance = pushed.gap + std::max(Dot(allowedPush, direction), 0.f);
    }
    return allowedDistance;
}

// Pushes the agents that the block reaches when it moves by `blockDistance`.
void PushingBlock::PushAgents(
    const std::vector<PushedAgent>& agents, Vector3 direction, float blockDistance) const {
    for (const PushedAgent& pushed : agents) {
        const bool isReached = blockDistance > pushed.gap;
        if (isReached && IsSimulatedHere(*pushed.agent))
            pushed.agent->Object().Translate(AllowedPush(pushed, direction, blockDistance));
    }
}

// --------------------------------------------------------------------------------- vertical movement

// Returns how far the block can fall without crushing a runner, at most `distance`. The block stops a little
// above the runner; this gap is the clearance.
static float FallDistanceUntilRunner(Vector3 position, float distance) {
    constexpr float clearance = 0.5f;
    constexpr float quarterSize = HalfSize / 2;
    const Vector3 middleOfLowerHalf = position + Down * quarterSize;
    std::array<CastHit, 1> buffer;
    const std::span<CastHit> runners = BoxCastAll(middleOfLowerHalf, {VerticalCastHalfWidth, quarterSize},
        Down, distance + clearance, "Player", buffer);
    return runners.empty() ? distance : std::max(runners[0].Distance - clearance, 0.f);
}

// Lets the block fall until it reaches the ground or a runner. Lifts the block if it has sunk into the
// ground. If the ground is a conveyor belt, the belt then carries the block along.
void PushingBlock::Fall() {
    const float distancePerTick = _fallingSpeed * NetworkRunner::TickSeconds;
    const float maxDistance = FallDistanceUntilRunner(Object().Position(), distancePerTick);

    // The cast starts one cell higher than the block, to find ground into which the block has sunk.
    constexpr float castHeight = 1;
    const CastHit ground = BoxCast(Object().Position() + Up * castHeight, {VerticalCastHalfWidth, HalfSize},
        Down, castHeight + maxDistance, "Ground");
    const float heightAboveGround = ground ? ground.Distance - castHeight : Unlimited;
    const bool hasSunkIn = heightAboveGround < 0;
    if (hasSunkIn)
        MoveVertically(AllowedRise(-heightAboveGround));
    else
        MoveVertically(-std::min(maxDistance, heightAboveGround));

    const ConveyorBelt* belt = ground ? ground.Other->Object().Get<ConveyorBelt>() : nullptr;
    if (belt) MoveHorizontally(belt->MovementPerTick().x);
}

// Returns how far the block can rise, at most `height`, before it or one of its riders reaches a ceiling.
float PushingBlock::AllowedRise(float height) const {
    const CastHit ceiling = BoxCast(
        Object().Position(), {VerticalCastHalfWidth, HalfSize - Margin}, Up, height + Margin, "Ground");
    if (ceiling) height = std::max(ceiling.Distance - Margin, 0.f);
    for (const Agent* rider : FindRiders(*_solid))
        height = std::clamp(AllowedMove(*rider, Up * height, *_solid).y, 0.f, height);
    return height;
}

void PushingBlock::MoveVertically(float distance) {
    constexpr float minDistance = 0.001f;
    if (std::abs(distance) > minDistance) MoveBy(Up * distance);
}

void PushingBlock::MoveBy(Vector3 displacement) {
    MoveWithRiders(Object(), _solid.Get(), Object().Position() + displacement);
}

}  // namespace Orvanta

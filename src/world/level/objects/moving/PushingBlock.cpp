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

static constexpr Vector3 Down{0, -1};
static constexpr float Size = 2, HalfSize = 1;  // of the block, in cells
// The boxes of casts and overlaps are smaller than the block by this margin on each side. So they don't hit
// objects that the block only touches.
static constexpr float Margin = 0.1f;
// Casts up and down are narrower than the block, so that they don't hit what is beside it.
static constexpr float VerticalCastHalfWidth = 0.8f;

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
    const int direction = PushingDirection();
    const bool isSliding = SlideDownSlope(direction);
    if (!isSliding) MoveHorizontally(float(direction) * _movingSpeed * NetworkRunner::TickSeconds);
    Fall();
    ReplicatePosition();
}

// ---------------------------------------------------------------------------------------- teleports

// Returns the nearest position that isn't inside a wall. The block is wider than the exit of a teleport. So
// if the exit is beside a wall, half of the block would be inside the wall, and runners could push it
// through.
static Vector3 BesideWalls(Vector3 position) {
    constexpr float coreHalfWidth = 0.1f;  // the middle of the block is cast to both sides
    constexpr float reach = HalfSize - coreHalfWidth;
    for (const float side : {-1.f, 1.f}) {
        const CastHit wall =
            BoxCast(position, {coreHalfWidth, HalfSize - Margin}, {side, 0}, reach, "Ground");
        if (wall) position.x -= side * (reach - wall.Distance);
    }
    return position;
}

// Returns the position on top of the blocks that are already at `position`, because two blocks in the same
// place would move as one forever. Returns `position` itself if it is free, or if there is no room above the
// blocks.
Vector3 PushingBlock::AboveOthers(Vector3 position) const {
    constexpr float coreHalfSize = 0.9f;
    std::array<Ref<Collider>, 16> buffer;
    const auto findOverlapping = [&](Vector3 center, const auto& matches) {
        for (const Ref<Collider>& other : OverlapBox(center, {coreHalfSize, coreHalfSize}, "Ground", buffer))
            if (other != _solid && matches(*other)) return other;
        return Ref<Collider>();
    };
    const auto isBlock = [](const Collider& other) { return bool(other.Object().Get<PushingBlock>()); };
    const auto isAnything = [](const Collider&) { return true; };

    Vector3 highestPosition = position;
    while (const Ref<Collider> block = findOverlapping(highestPosition, isBlock))
        highestPosition.y = block->Object().Position().y + Size;
    const bool hasRoom = !findOverlapping(highestPosition, isAnything);
    return hasRoom ? highestPosition : position;
}

void PushingBlock::TeleportObject(Vector3 position) {
    // The casts for walls must not hit the block itself. Casts ignore colliders that they touch at their
    // start, so the block moves to `position` first.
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

// `tick` has already passed on this client. So the block is moved to where it was on the authority in that
// tick, and then repeats its movement since then, up to the first obstacle.
void PushingBlock::Correct(int tick, Vector3 authorityPosition) {
    constexpr float tolerance = 0.002f;
    static const LayerMask obstacles{"Ground", "Player"};
    Vector3 movementSinceTick = Solids().MovementSince(Object(), tick);
    const Vector3 predictedPosition = Object().Position() - movementSinceTick;
    const bool wasPredictedCorrectly = Distance(predictedPosition, authorityPosition) < tolerance;
    if (wasPredictedCorrectly) return;
    Object().SetPosition(authorityPosition);
    const float length = movementSinceTick.Length();
    const CastHit obstacle = BoxCast(authorityPosition, {HalfSize - Margin, HalfSize - Margin},
        movementSinceTick, length + Margin, obstacles);
    if (obstacle) movementSinceTick *= std::max(obstacle.Distance - Margin, 0.f) / length;
    Solids().Correct(Object(), tick, movementSinceTick);  // repeats the movement
}

// ------------------------------------------------------------------------------- horizontal movement

// Returns the direction in which most of the agents beside the block push it.
int PushingBlock::PushingDirection() const {
    constexpr float reach = 0.1f;
    std::array<Ref<Collider>, 16> buffer;
    const Vector3 center = Object().Position();
    const Vector3 halfExtents{HalfSize + reach, HalfSize - Margin};
    int pushesToRight = 0;  // minus the pushes to the left
    for (const Ref<Collider>& other : OverlapBox(center, halfExtents, AgentLayers(), buffer)) {
        const Agent* agent = AgentOf(*other);
        if (!agent || agent->IsDead()) continue;
        const float offsetToAgent = agent->Object().Position().x - center.x;
        const float inputDirection = agent->InputDirection().x;
        const bool isPushing = offsetToAgent * inputDirection < 0;  // the agent runs towards the block
        if (isPushing) pushesToRight += inputDirection > 0 ? 1 : -1;
    }
    return std::clamp(pushesToRight, -1, 1);
}

// Slides down a slope that begins below one of the block's edges. Returns false if there is no slope, or if
// agents push the block up the slope.
bool PushingBlock::SlideDownSlope(int pushingDirection) {
    constexpr float edge = 0.95f, depth = 1.05f;  // from the block's center
    constexpr float slopeAngle = 45, cosOfSlope = 0.7071f;
    // Returns 0 if the ground below is level. The result is positive if the ground slopes down to the right,
    // and negative if it slopes down to the left.
    const auto slopeBelow = [&](float x) {
        const CastHit ground = Raycast(Object().Position() + Vector3{x, 0}, Down, depth, "Ground");
        const bool isSlope = ground && ground.Normal.y < 0.99f;
        return isSlope ? ground.Normal.x : 0.f;
    };
    int slideDirection = 0;
    if (slopeBelow(-edge) > 0)
        slideDirection = 1;
    else if (slopeBelow(edge) < 0)
        slideDirection = -1;
    const Quaternion tilt = Quaternion::About({0, 0, 1}, -slopeAngle * float(slideDirection));
    Object().Find("Model")->SetRotation(tilt);
    const bool isHeldBack = pushingDirection == -slideDirection;
    if (slideDirection == 0 || isHeldBack) return false;
    MoveHorizontally(float(slideDirection) * _slopeSpeed * NetworkRunner::TickSeconds * cosOfSlope);
    return true;
}

void PushingBlock::MoveHorizontally(float distance) {
    if (distance == 0) return;
    const Vector3 direction{distance > 0 ? 1.f : -1.f, 0};
    float length = std::abs(distance);
    const CastHit wall = BoxCast(
        Object().Position(), {HalfSize - Margin, HalfSize - Margin}, direction, length + Margin, "Ground");
    if (wall) length = std::min(length, std::max(wall.Distance - Margin, 0.f));
    length = PushAgents(direction, length);
    if (length == 0) return;
    MoveBy(direction * length);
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

// Pushes the agents in front of the block as far as the level lets them. Returns how far the block can move.
float PushingBlock::PushAgents(Vector3 direction, float distance) const {
    const std::vector<PushedAgent> agentsInFront = FindAgentsInFront(direction, distance);
    // Returns how far the block can push the agent if the block itself moves by `blockDistance`.
    const auto allowedMove = [&](const PushedAgent& pushed, float blockDistance) {
        return AllowedMove(*pushed.agent, direction * (blockDistance - pushed.gap), *_solid);
    };
    // Any agent can stop the block. So the block's distance is computed before the first agent moves.
    for (const PushedAgent& pushed : agentsInFront) {
        const bool isReached = distance > pushed.gap;
        if (!isReached) continue;
        const float agentDistance = std::max(Dot(allowedMove(pushed, distance), direction), 0.f);
        distance = pushed.gap + agentDistance;  // the block can't move farther than this agent lets it
    }
    for (const PushedAgent& pushed : agentsInFront) {
        const bool isReached = distance > pushed.gap;
        if (isReached && IsSimulatedHere(*pushed.agent))
            pushed.agent->Object().Translate(allowedMove(pushed, distance));
    }
    return distance;
}

// --------------------------------------------------------------------------------- vertical movement

// Returns how much of `depth` the block can fall until it is just above a runner. The clearance stays free,
// so that the block doesn't crush the runner.
static float DepthAboveRunners(Vector3 position, float depth) {
    constexpr float clearance = 0.5f;
    constexpr float quarterSize = HalfSize / 2;
    const Vector3 middleOfLowerHalf = position + Down * quarterSize;
    std::array<CastHit, 1> buffer;
    const std::span<CastHit> runners = BoxCastAll(
        middleOfLowerHalf, {VerticalCastHalfWidth, quarterSize}, Down, depth + clearance, "Player", buffer);
    return runners.empty() ? depth : std::max(runners[0].Distance - clearance, 0.f);
}

void PushingBlock::Fall() {
    constexpr float minDisplacement = 0.001f;
    const Vector3 position = Object().Position();
    const float depthPerTick = _fallingSpeed * NetworkRunner::TickSeconds;
    float depth = DepthAboveRunners(position, depthPerTick);  // how far the block falls in this tick

    // The cast starts one cell higher than the block, to find ground into which the block has sunk.
    constexpr float castStart = 1;
    const CastHit ground = BoxCast(
        position - Down * castStart, {VerticalCastHalfWidth, HalfSize}, Down, castStart + depth, "Ground");
    if (ground) depth = std::min(depth, ground.Distance - castStart);
    const bool hasSunkIn = depth < 0;  // the block must then rise
    if (hasSunkIn) depth = -AllowedRise(-depth);
    if (std::abs(depth) > minDisplacement) MoveBy(Down * depth);

    const ConveyorBelt* belt = ground ? ground.Other->Object().Get<ConveyorBelt>() : nullptr;
    if (belt) MoveHorizontally(belt->MovementPerTick().x);
}

// Returns how much of `height` the block can rise until it or one of its riders reaches a ceiling.
float PushingBlock::AllowedRise(float height) const {
    const Vector3 up = -Down;
    const CastHit ceiling = BoxCast(
        Object().Position(), {VerticalCastHalfWidth, HalfSize - Margin}, up, height + Margin, "Ground");
    if (ceiling) height = std::max(ceiling.Distance - Margin, 0.f);
    for (const Agent* rider : FindRiders(*_solid))
        height = std::clamp(AllowedMove(*rider, up * height, *_solid).y, 0.f, height);
    return height;
}

void PushingBlock::MoveBy(Vector3 displacement) {
    MoveWithRiders(Object(), _solid.Get(), Object().Position() + displacement);
}

}  // namespace Orvanta

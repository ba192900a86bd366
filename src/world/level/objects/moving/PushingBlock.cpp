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
    Object().Find("Model")->SetLocalRotation({});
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

// Returns the nearest position that isn't inside a wall. The block is wider than the exit of a teleport:
// beside a wall, half of the block would be inside the wall, and could be pushed through.
static Vector3 BesideWalls(Vector3 position) {
    constexpr float coreHalfWidth = 0.1f, margin = 0.1f;
    constexpr float reach = HalfSize - coreHalfWidth;
    for (const float side : {-1.f, 1.f}) {
        const CastHit wall =
            BoxCast(position, {coreHalfWidth, HalfSize - margin}, {side, 0}, reach, "Ground");
        if (wall) position.x -= side * (reach - wall.Distance);
    }
    return position;
}

// Two blocks in the same place would move as one forever. So a block that arrives inside another one is put
// on top of it, if there is room.
Vector3 PushingBlock::AboveOthers(Vector3 position) const {
    constexpr float coreHalfSize = 0.9f;
    std::array<Ref<Collider>, 16> room;
    const auto findOverlapping = [&](Vector3 center, const auto& matches) {
        for (const Ref<Collider>& other : OverlapBox(center, {coreHalfSize, coreHalfSize}, "Ground", room))
            if (other != _solid && matches(*other)) return other;
        return Ref<Collider>();
    };
    const auto isBlock = [](const Collider& other) { return bool(other.Object().Get<PushingBlock>()); };
    const auto isAnything = [](const Collider&) { return true; };
    Vector3 above = position;
    while (const Ref<Collider> block = findOverlapping(above, isBlock))
        above.y = block->Object().Position().y + Size;
    const bool hasRoom = !findOverlapping(above, isAnything);
    return hasRoom ? above : position;
}

void PushingBlock::TeleportObject(Vector3 position) {
    // The block moves there first, so that the casts for walls ignore it.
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
    if (manager->SetPosition(Number(), position))
        _replicatedPosition = position;
    else
        Object().SetPosition(_replicatedPosition);
}

// The authority's position is older than the block's position here. So the block's movement since that tick
// is repeated from there, up to the first obstacle.
void PushingBlock::Correct(int tick, Vector3 position) {
    constexpr float tolerance = 0.002f, margin = 0.1f;
    static const LayerMask obstacles{"Ground", "Player"};
    Vector3 movement = Solids().MovementSince(Object(), tick);
    const Vector3 predictedPosition = Object().Position() - movement;
    if (Distance(predictedPosition, position) < tolerance) return;
    Object().SetPosition(position);
    const float length = movement.Length();
    const CastHit obstacle =
        BoxCast(position, {HalfSize - margin, HalfSize - margin}, movement, length + margin, obstacles);
    if (obstacle) movement *= std::max(obstacle.Distance - margin, 0.f) / length;
    Solids().Correct(Object(), tick, movement);
}

// ------------------------------------------------------------------------------- horizontal movement

// Returns the direction in which most of the agents push.
int PushingBlock::PushingDirection() const {
    constexpr float reach = 0.1f;
    std::array<Ref<Collider>, 16> room;
    const Vector3 center = Object().Position();
    const Vector3 halfExtents{HalfSize + reach, HalfSize - reach};
    int sum = 0;
    for (const Ref<Collider>& other : OverlapBox(center, halfExtents, AgentLayers(), room)) {
        const Agent* agent = AgentOf(*other);
        if (!agent || agent->IsDead()) continue;
        const float side = agent->Object().Position().x - center.x;
        const float input = agent->InputDirection().x;
        const bool isPushing = side * input < 0;
        if (isPushing) sum += input > 0 ? 1 : -1;
    }
    return std::clamp(sum, -1, 1);
}

// Slides down a slope that begins below one of the block's edges. Returns false if there is none, or if more
// agents push against the slide.
bool PushingBlock::SlideDownSlope(int pushingDirection) {
    constexpr float edge = 0.95f, depth = 1.05f;  // from the block's center
    constexpr float slopeAngle = 45, cosOfSlope = 0.7071f;
    const auto slopeBelow = [&](float x) {
        const CastHit ground = Raycast(Object().Position() + Vector3{x, 0}, Down, depth, "Ground");
        const bool isSlope = ground && ground.Normal.y < 0.99f;
        return isSlope ? ground.Normal.x : 0.f;
    };
    const int direction = slopeBelow(-edge) > 0 ? 1 : slopeBelow(edge) < 0 ? -1 : 0;
    const Quaternion tilt = Quaternion::About({0, 0, 1}, -slopeAngle * float(direction));
    Object().Find("Model")->SetRotation(tilt);
    if (direction == 0 || pushingDirection == -direction) return false;
    MoveHorizontally(float(direction) * _slopeSpeed * NetworkRunner::TickSeconds * cosOfSlope);
    return true;
}

void PushingBlock::MoveHorizontally(float distance) {
    constexpr float margin = 0.1f;  // keeps the cast from hitting the ground
    if (distance == 0) return;
    const Vector3 direction{distance > 0 ? 1.f : -1.f, 0};
    float length = std::abs(distance);
    const CastHit wall = BoxCast(
        Object().Position(), {HalfSize - margin, HalfSize - margin}, direction, length + margin, "Ground");
    if (wall) length = std::min(length, std::max(wall.Distance - margin, 0.f));
    length = PushAgents(direction, length);
    if (length == 0) return;
    MoveBy(direction * length);
    Sounds->Play(_pushingSoundId, Object(), SameClipPlayType::Skip);
}

std::vector<PushingBlock::PushedAgent> PushingBlock::FindAgentsInFront(
    Vector3 direction, float distance) const {
    constexpr float margin = 0.1f;
    constexpr float skin = 0.01f;  // between an agent's collider and what it touches
    std::array<Ref<Collider>, 16> room;
    const float halfLength = (HalfSize + distance + skin) / 2;  // from the block's center to its new front
    const Vector3 center = Object().Position() + direction * halfLength;
    std::vector<PushedAgent> found;
    for (const Ref<Collider>& other :
        OverlapBox(center, {halfLength, HalfSize - margin}, AgentLayers(), room)) {
        const Agent* agent = AgentOf(*other);
        if (!agent || agent->IsDead()) continue;
        const Bounds bounds = other->WorldBounds();
        const float nearSide = Dot(bounds.Center - Object().Position(), direction) - bounds.Size.x / 2;
        found.push_back({agent, std::max(nearSide - HalfSize - skin, 0.f)});
    }
    return found;
}

// Pushes the agents in front of the block as far as the level lets them. Returns how far the block can move.
float PushingBlock::PushAgents(Vector3 direction, float distance) const {
    const std::vector<PushedAgent> pushed = FindAgentsInFront(direction, distance);
    const auto allowedMove = [&](const PushedAgent& each) {
        return AllowedMove(*each.agent, direction * (distance - each.gap), *_solid);
    };
    for (const PushedAgent& each : pushed)
        if (distance > each.gap) distance = each.gap + std::max(Dot(allowedMove(each), direction), 0.f);
    for (const PushedAgent& each : pushed)
        if (distance > each.gap && IsSimulatedHere(*each.agent))
            each.agent->Object().Translate(allowedMove(each));
    return distance;
}

// --------------------------------------------------------------------------------- vertical movement

void PushingBlock::Fall() {
    constexpr float halfWidth = 0.8f;
    constexpr float clearance = 0.5f;  // kept above a runner, who isn't crushed
    const Vector3 position = Object().Position();
    float depth = _fallingSpeed * NetworkRunner::TickSeconds;

    const Vector3 lowerHalf = position + Down * 0.5f;
    std::array<CastHit, 1> room;
    const std::span<CastHit> runners =
        BoxCastAll(lowerHalf, {halfWidth, 0.5f}, Down, depth + clearance, "Player", room);
    if (!runners.empty()) depth = std::max(runners[0].Distance - clearance, 0.f);

    // The cast starts one cell above the block's lower side, to find ground into which the block has sunk.
    const CastHit ground = BoxCast(position - Down, {halfWidth, 1}, Down, 1 + depth, "Ground");
    if (ground) depth = std::min(depth, ground.Distance - 1);
    const bool hasSunkIn = depth < 0;
    if (hasSunkIn) depth = -AllowedRise(-depth);
    if (std::abs(depth) > 0.001f) MoveBy(Down * depth);

    const ConveyorBelt* belt = ground ? ground.Other->Object().Get<ConveyorBelt>() : nullptr;
    if (belt) MoveHorizontally(belt->MovementPerTick().x);
}

float PushingBlock::AllowedRise(float height) const {
    constexpr float halfWidth = 0.8f, margin = 0.1f;
    const Vector3 up = -Down;
    const CastHit ceiling =
        BoxCast(Object().Position(), {halfWidth, HalfSize - margin}, up, height + margin, "Ground");
    if (ceiling) height = std::max(ceiling.Distance - margin, 0.f);
    for (const Agent* rider : FindRiders(*_solid))
        height = std::clamp(AllowedMove(*rider, up * height, *_solid).y, 0.f, height);
    return height;
}

void PushingBlock::MoveBy(Vector3 displacement) {
    MoveWithRiders(Object(), _solid.Get(), Object().Position() + displacement);
}

}  // namespace Orvanta

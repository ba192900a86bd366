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

static const LayerMask& Agents() {
    static const LayerMask agents{"Player", "Npc"};
    return agents;
}

void PushingBlock::OnPlaced(LevelSpawner& level, Vector2Int cell) {
    ClockworkObject::OnPlaced(level, cell);
    _startPosition = _shared = Object().Position();
    _solid = SolidOf(Object());
    Solids().Add(Object());
    if (PushingBlockManager* manager = PushingBlockManager::Instance->Get())
        manager->Register(Number(), *this);
}

void PushingBlock::Rest() {
    Solids().Teleport(Object(), _startPosition);
    Object().Find("Model")->SetLocalRotation({});
    PushingBlockManager* manager = PushingBlockManager::Instance->Get();
    if (!manager || !manager->HasStateAuthority()) return;
    manager->Forget(Number());
    _shared = _startPosition;
}

// Returns the nearest position that isn't inside a wall. The block is wider than the exit of a teleport:
// beside a wall, half of the block would be inside the wall, and could be pushed through.
static Vector3 BesideWalls(Vector3 place) {
    constexpr float half = 1, core = 0.1f, margin = 0.1f;
    for (const float side : {-1.f, 1.f})
        if (const CastHit wall = BoxCast(place, {core, half - margin}, {side, 0}, half - core, "Ground"))
            place.x -= side * (half - core - wall.Distance);
    return place;
}

// Two blocks in the same place would move as one forever. So a block that arrives inside another one is put
// on top of it, if there is room.
Vector3 PushingBlock::AboveOthers(Vector3 place) const {
    constexpr float core = 0.9f, size = 2;
    std::array<Ref<Collider>, 16> room;
    const auto find = [&](Vector3 at, bool onlyBlocks) {
        for (const Ref<Collider>& other : OverlapBox(at, {core, core}, "Ground", room))
            if (other != _solid && (!onlyBlocks || other->Object().Get<PushingBlock>())) return other;
        return Ref<Collider>();
    };
    Vector3 above = place;
    while (const Ref<Collider> other = find(above, true)) above.y = other->Object().Position().y + size;
    return find(above, false) ? place : above;
}

void PushingBlock::TeleportObject(Vector3 place) {
    Solids().Teleport(Object(), place);  // so that the queries for its surroundings ignore the block itself
    Solids().Teleport(Object(), AboveOthers(BesideWalls(place)));
    _arrivedAt = NetworkRunner::Current()->Tick();
    Share();  // Work does this too, but isn't called while no runner is near
}

bool PushingBlock::HasJustArrived() const {
    return NetworkRunner::Current()->Tick() <= _arrivedAt + 1;
}

void PushingBlock::Work(float) {
    const int pushed = PushingDirection();
    if (!Slide(pushed)) Push(float(pushed) * _movingSpeed * NetworkRunner::TickSeconds);
    Fall();
    Share();
}

void PushingBlock::Share() {
    PushingBlockManager* manager = PushingBlockManager::Instance->Get();
    if (!manager || !manager->HasStateAuthority() || Object().Position() == _shared) return;
    if (manager->Share(Number(), Object().Position()))
        _shared = Object().Position();
    else
        Object().SetPosition(_shared);
}

// The authority's position is older than the block's position here. So the block's movement since that tick
// is repeated from there, up to the first obstacle.
void PushingBlock::Correct(int tick, Vector3 place) {
    constexpr float tolerance = 0.002f, margin = 0.1f;
    static const LayerMask inTheWay{"Ground", "Player"};
    Vector3 way = Solids().MovementSince(Object(), tick);
    if (Distance(Object().Position() - way, place) < tolerance) return;
    Object().SetPosition(place);
    const float length = way.Length();
    if (const CastHit solid = BoxCast(place, {1 - margin, 1 - margin}, way, length + margin, inTheWay))
        way *= std::max(solid.Distance - margin, 0.f) / length;
    Solids().Correct(Object(), tick, way);
}

// Counts the agents that push from each side.
int PushingBlock::PushingDirection() const {
    constexpr float reach = 0.1f;
    std::array<Ref<Collider>, 16> room;
    const Vector3 place = Object().Position();
    int sum = 0;
    for (const Ref<Collider>& other : OverlapBox(place, {1 + reach, 1 - reach}, Agents(), room)) {
        const Agent* agent = AgentOf(*other);
        if (!agent || agent->IsDead()) continue;
        const float side = agent->Object().Position().x - place.x, input = agent->InputDirection().x;
        if (side * input < 0) sum += input > 0 ? 1 : -1;
    }
    return std::clamp(sum, -1, 1);
}

// Slides down a slope that begins below one of the block's edges. Returns false if there is none, or if more
// agents push against the slide.
bool PushingBlock::Slide(int pushed) {
    constexpr float edge = 0.95f, near = 1.05f;
    const auto slopeAt = [&](float x) {
        const CastHit ground = Raycast(Object().Position() + Vector3{x, 0}, Down, near, "Ground");
        return ground && ground.Normal.y < 0.99f ? ground.Normal.x : 0.f;
    };
    const int way = slopeAt(-edge) > 0 ? 1 : slopeAt(edge) < 0 ? -1 : 0;
    Object().Find("Model")->SetRotation(Quaternion::About({0, 0, 1}, float(-45 * way)));
    if (!way || pushed == -way) return false;
    Push(float(way) * _slopeSpeed * NetworkRunner::TickSeconds * 0.7071f);
    return true;
}

void PushingBlock::Push(float way) {
    constexpr float margin = 0.1f;  // keeps the cast from hitting the ground
    if (way == 0) return;
    const Vector3 direction{way > 0 ? 1.f : -1.f, 0}, place = Object().Position();
    float length = std::abs(way);
    if (const CastHit wall = BoxCast(place, {1 - margin, 1 - margin}, direction, length + margin, "Ground"))
        length = std::min(length, std::max(wall.Distance - margin, 0.f));
    length = PushAside(direction, length);
    if (length == 0) return;
    MoveBy(direction * length);
    Sounds->Play(_pushingSoundId, Object(), SameClipPlayType::Skip);
}

// Pushes the agents in front of the block as far as the level lets them. Returns how far the block can move.
float PushingBlock::PushAside(Vector3 direction, float length) const {
    constexpr float margin = 0.1f, skin = 0.01f;  // between an agent's collider and what it touches
    std::array<Ref<Collider>, 16> room;
    const float half = (1 + length + skin) / 2;
    const Vector3 front = Object().Position() + direction * half;
    std::vector<std::pair<const Agent*, float>> pushed;  // with their distances from the block
    for (const Ref<Collider>& other : OverlapBox(front, {half, 1 - margin}, Agents(), room)) {
        const Agent* agent = AgentOf(*other);
        if (!agent || agent->IsDead()) continue;
        const Bounds bounds = other->WorldBounds();
        const float near = Dot(bounds.Center - Object().Position(), direction) - bounds.Size.x / 2;
        pushed.emplace_back(agent, std::max(near - 1 - skin, 0.f));
    }
    for (const auto& [agent, off] : pushed)
        if (length > off)
            length =
                off + std::max(Dot(AllowedMove(*agent, direction * (length - off), *_solid), direction), 0.f);
    for (const auto& [agent, off] : pushed)
        if (length > off && IsMovedHere(*agent))
            agent->Object().Translate(AllowedMove(*agent, direction * (length - off), *_solid));
    return length;
}

void PushingBlock::Fall() {
    constexpr float width = 0.8f, head = 0.5f;
    const Vector3 place = Object().Position();
    float way = _fallingSpeed * NetworkRunner::TickSeconds;
    std::array<CastHit, 1> runner;  // a runner below stops the block
    if (!BoxCastAll(place + Down * 0.5f, {width, 0.5f}, Down, way + head, "Player", runner).empty())
        way = std::max(runner[0].Distance - head, 0.f);
    const CastHit ground = BoxCast(place - Down, {width, 1}, Down, 1 + way, "Ground");
    if (ground) way = std::min(way, ground.Distance - 1);  // negative, which is up, if the block has sunk in
    if (way < 0) way = -RoomAbove(-way);
    if (std::abs(way) > 0.001f) MoveBy(Down * way);
    if (const ConveyorBelt* belt = ground ? ground.Other->Object().Get<ConveyorBelt>() : nullptr)
        Push(belt->Step().x);
}

float PushingBlock::RoomAbove(float way) const {
    constexpr float width = 0.8f, margin = 0.1f;
    const Vector3 place = Object().Position();
    if (const CastHit roof = BoxCast(place, {width, 1 - margin}, -Down, way + margin, "Ground"))
        way = std::max(roof.Distance - margin, 0.f);
    for (const Agent* rider : FindRiders(*_solid))
        way = std::clamp(AllowedMove(*rider, -Down * way, *_solid).y, 0.f, way);
    return way;
}

void PushingBlock::MoveBy(Vector3 way) {
    MoveWithRiders(Object(), _solid.Get(), Object().Position() + way);
}

}  // namespace Orvanta

#include "level/objects/moving/PushingBlock.h"

#include <algorithm>
#include <array>

#include "collision/Queries.h"
#include "level/objects/moving/ConveyorBelt.h"
#include "level/objects/moving/PushingBlockManager.h"
#include "level/objects/moving/Riders.h"
#include "network/NetworkRunner.h"
#include "network/prediction/MovingSolids.h"
#include "objects/GameObject.h"
#include "ports/Sounds.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

REGISTER_COMPONENT(PushingBlock)

static constexpr float TickSeconds = 1.f / NetworkRunner::TicksPerSecond;
static constexpr Vector3 Down{0, -1};

void PushingBlock::OnPlaced(LevelSpawner& level, Vector2Int cell) {
    ClockworkObject::OnPlaced(level, cell);
    _startPosition = Object().Position();
    _solid = SolidOf(Object());
    Solids().Add(Object());
    if (PushingBlockManager* manager = PushingBlockManager::Instance->Get())
        manager->Register(Number(), *this);
}

void PushingBlock::Rest() {
    Solids().Put(Object(), _startPosition);
    Object().Find("Model")->SetLocalRotation({});
    _settledAt = {};
    PushingBlockManager* manager = PushingBlockManager::Instance->Get();
    if (manager && manager->HasStateAuthority()) manager->Forget(Number());
}

void PushingBlock::TeleportObject(Vector3 place) {
    Solids().Put(Object(), place);
    _arrivedAt = NetworkRunner::Current()->Tick();
}

bool PushingBlock::HasJustArrived() const {
    return NetworkRunner::Current()->Tick() <= _arrivedAt + 1;
}

void PushingBlock::Work(float) {
    const Vector3 before = Object().Position();
    const int pushed = PushingDirection();
    if (!pushed && _settledAt == before) return;
    if (!Slide(pushed)) Push(float(pushed) * _movingSpeed * TickSeconds);
    Fall();
    if (!pushed && Object().Position() == before) _settledAt = before;
    PushingBlockManager* manager = PushingBlockManager::Instance->Get();
    if (!manager || !manager->HasStateAuthority()) return;
    if (!manager->Share(Number(), Object().Position())) Object().SetPosition(before);
}

// The side with more of them wins.
int PushingBlock::PushingDirection() const {
    constexpr float reach = 0.1f;
    static const LayerMask agents{"Player", "Npc"};
    std::array<Ref<Collider>, 16> room;
    const Vector3 place = Object().Position();
    int sum = 0;
    for (const Ref<Collider>& other : OverlapBox(place, {1 + reach, 1 - reach}, agents, room)) {
        const Agent* agent = AgentOf(*other);
        if (!agent || agent->IsDead()) continue;
        const float side = agent->Object().Position().x - place.x, input = agent->InputDirection().x;
        if (side * input < 0) sum += input > 0 ? 1 : -1;
    }
    return std::clamp(sum, -1, 1);
}

// Down a slope that begins below one of its edges, unless somebody holds against it.
bool PushingBlock::Slide(int pushed) {
    constexpr float edge = 0.95f, near = 1.05f;
    const auto slopeAt = [&](float x) {
        const CastHit ground = Raycast(Object().Position() + Vector3{x, 0}, Down, near, "Ground");
        return ground && ground.Normal.y < 0.99f ? ground.Normal.x : 0.f;
    };
    const int way = slopeAt(-edge) > 0 ? 1 : slopeAt(edge) < 0 ? -1 : 0;
    Object().Find("Model")->SetRotation(Quaternion::About({0, 0, 1}, float(-45 * way)));
    if (!way || pushed == -way) return false;
    Push(float(way) * _slopeSpeed * TickSeconds * 0.7071f);
    return true;
}

void PushingBlock::Push(float way) {
    constexpr float margin = 0.1f;  // or it would be caught on the ground
    if (way == 0) return;
    const Vector3 direction{way > 0 ? 1.f : -1.f, 0}, place = Object().Position();
    const float length = std::abs(way);
    const CastHit wall = BoxCast(place, {1 - margin, 1 - margin}, direction, length + margin, "Ground");
    const float free = wall ? std::max(wall.Distance - margin, 0.f) : length;
    if (free == 0) return;
    MoveBy(direction * std::min(free, length));
    Sounds->Play(_pushingSoundId, Object(), SameClipPlayType::Skip);
}

void PushingBlock::Fall() {
    constexpr float width = 0.8f, head = 0.5f;
    const Vector3 place = Object().Position();
    float way = _fallingSpeed * TickSeconds;
    if (const CastHit runner = BoxCast(place, {width, 1}, Down, way + head, "Player"))
        way = std::max(runner.Distance - head, 0.f);  // it doesn't crush him
    const CastHit ground = BoxCast(place - Down, {width, 1}, Down, 1 + way, "Ground");
    if (ground) way = std::min(way, ground.Distance - 1);  // up if it has sunk in
    if (std::abs(way) > 0.001f) MoveBy(Down * way);
    if (const ConveyorBelt* belt = ground ? ground.Other->Object().Get<ConveyorBelt>() : nullptr)
        Push(belt->Step().x);
}

void PushingBlock::MoveBy(Vector3 way) {
    MoveWithRiders(Object(), _solid.Get(), Object().Position() + way);
}

}  // namespace Orvanta

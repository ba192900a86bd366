/*
 * Plays a runner through a map without the game itself: the constructor turns the map's tiles,
 * wires and climbs into colliders and puts a capsule on the first spawn point. RunLap() then steps
 * time in ticks of a sixtieth of a second. In each tick HearTriggers() may turn the runner or make
 * it jump, Move() applies the result to the capsule, and the new position is compared with the
 * next checkpoint. The map is held by reference, so it must outlive the runner.
 */
#include "LapRunner.h"

#include <algorithm>
#include <cmath>

#include "collision/CapsuleMover.h"
#include "objects/GameObject.h"

namespace Orvanta {

namespace {

constexpr float Tick = 1 / 60.f;

Vector2 Corner(Grid cell) {
    return {float(cell.X), float(cell.Y)};
}

template <class Shape>
Shape& Add(Grid cell) {
    GameObject& tile = GameObject::Create("Tile");
    tile.SetLayer("Ground");
    tile.SetPosition(Corner(cell) + Vector2{0.5f, 0.5f});
    return tile.Add<Shape>();
}

}  // namespace

LapRunner::LapRunner(const UserLevelData& map, uint32_t number)
    : _map(map),
      _clumsy(number > 0),
      _random(number) {
    for (const ChunkSave& chunk : map.ChunkSaves)
        for (const TileSave& tile : chunk.TileSaves) {
            const TileBlockType type = tile.TileType;
            if (type == TileBlockType::Block) {
                Add<BoxCollider>(tile.Grid);
                continue;
            }
            // A negative size mirrors the ramp: EaveRight gets {-1, -1}, RampLeft stays at {1, 1}.
            const bool hangs = type == TileBlockType::EaveLeft || type == TileBlockType::EaveRight;
            const bool mirrored = type == TileBlockType::RampRight || type == TileBlockType::EaveRight;
            Add<RampCollider>(tile.Grid).SetSize({mirrored ? -1.f : 1.f, hangs ? -1.f : 1.f});
        }
    for (const WireSave& wire : map.WireSaves) Add<BoxCollider>(wire.Grid);
    for (const ClimbSave& climb : map.ClimbSaves) Add<BoxCollider>(climb.Grid);

    const UserSpawnPointSave& start = map.SpawnPointSaves.at(0);
    _direction = start.Direction == SpawnPointDirection::Left ? -1 : 1;
    GameObject& runner = GameObject::Create("Runner");
    runner.SetLayer("Player");
    // The position is that of the feet: the capsule is 1.6 high and its centre is 0.8 above. It
    // starts 0.02 above the cell's lower edge.
    runner.SetPosition(Corner(start.Grid) + Vector2{0.5f, 0.02f});
    _mover = &runner.Add<CapsuleMover>();
    _mover->SetRadius(0.35f);
    _mover->SetHeight(1.6f);
    _mover->SetOffset({0, 0.8f});
}

Vector2 LapRunner::Position() const {
    return _mover->Object().Position().xy();
}

float LapRunner::RunLap(float limit) {
    const int count = int(_map.CheckPointSaves.size());
    float first = 0;
    for (int tick = 0; float(tick) * Tick < limit; ++tick) {
        const float now = float(tick) * Tick;
        HearTriggers(now);
        Move();
        // The modulo leads back to the first checkpoint: with 3 of them the runner needs 0, 1, 2
        // and 0 again, and the fourth hit ends the lap. The time counts from the first hit, so the
        // way from the spawn point to there is left out.
        const UserCheckPointSave& next = _map.CheckPointSaves[size_t(_reached % count)];
        const Vector2 centre = Corner(next.Grid) + Vector2{0.5f, 0.5f};
        if ((Position() - centre).Length() >= 0.75f * float(next.CheckPointSize)) continue;
        if (_reached == 0) first = now;
        if (++_reached > count) return now - first;
    }
    return 0;
}

// A trigger is one cell large and stands on the lower edge of its own.
void LapRunner::HearTriggers(float now) {
    for (const UserBotTriggerSave& trigger : _map.BotTriggerSaves) {
        const Vector2 away = Position() - Corner(trigger.Grid) - Vector2{0.5f, 0};
        const bool touches = std::abs(away.x) < 0.5f + 0.35f && away.y < 0.5f && away.y > -0.5f - 1.6f;
        if (!touches || now < _deafUntil[&trigger]) continue;
        // The cooldown starts even if a clumsy runner then misses the jump, so it can't try again
        // in the next tick.
        _deafUntil[&trigger] = now + trigger.Cooldown;
        if (trigger.BotTriggerType == BotTriggerType::Left) _direction = -1;
        if (trigger.BotTriggerType == BotTriggerType::Right) _direction = 1;
        if (trigger.BotTriggerType == BotTriggerType::Jump && (!_clumsy || _random() % 3 == 0)) Jump();
    }
}

void LapRunner::Jump() {
    if (_mover->IsGrounded()) _jumps = 0;
    if (++_jumps > 2) return;
    _velocity.y = _jumps == 1 ? 15 : 14;
    _jumpTicks = _jumps == 1 ? 8 : 5;
}

void LapRunner::Move() {
    const float speed = _velocity.x * _direction;
    _velocity.x += _direction * Tick * (speed < 0 ? 60 : speed < 12 ? 30 : 0);
    _velocity.x = std::clamp(_velocity.x, -12.f, 12.f);
    _velocity.y = std::max(_velocity.y - 50 * Tick, -25.f);
    if (_jumpTicks > 0) {
        --_jumpTicks;
        // Gravity takes 50 / 60, about 0.83, per tick, so this lift nearly cancels it while the
        // jump lasts.
        _velocity.y += 0.8f;
    }
    const bool walks = _mover->IsGrounded() && _velocity.y <= 0;
    // Pushing down as fast as it runs keeps the runner on ramps that descend at 45 degrees.
    const Vector2 move{_velocity.x, _velocity.y - (walks ? std::abs(_velocity.x) : 0)};
    const Vector2 before = Position();
    _mover->Move(move * Tick);
    const Vector2 moved = (Position() - before) * (1 / Tick);
    // The speed comes from the distance really covered, so walls and ceilings stop the runner.
    _velocity = {moved.x, _mover->IsGrounded() ? std::min(moved.y, 0.f) : std::min(moved.y, _velocity.y)};
    if (walks && !_mover->IsGrounded()) _velocity.y = std::max(moved.y, -2.f);  // off an edge
}

}  // namespace Orvanta

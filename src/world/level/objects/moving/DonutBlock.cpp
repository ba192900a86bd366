#include <algorithm>

#include "collision/Queries.h"
#include "interfaces/Sounds.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/groups/IPressureObject.h"
#include "level/objects/moving/ClockworkObject.h"
#include "level/objects/moving/Riders.h"
#include "network/prediction/MovingSolids.h"
#include "objects/GameObject.h"

namespace Orvanta {

// Shakes while an agent stands on it. After some time it falls, together with the agent, until it lands. It
// falls on when the ground below it disappears.
class DonutBlock final : public ClockworkObject,
                         public IPressureObject,
                         public IFromInteractionSave<UserDonutBlockSave> {
    enum Mood { Idle, Shakes, Falls };

    void SetUserData(const UserDonutBlockSave& save) override {
        _duration = std::clamp(save.Duration, 0.f, 3600.f);
    }
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override {
        ClockworkObject::OnPlaced(level, cell);
        _solid = SolidOf(Object());
        Solids().Add(Object());
        _startPosition = _from = _to = Object().Position();
    }

    void Rest() override {
        _from = _to = _startPosition;
        _fallStartTime = _fallEndTime = 0;
        Solids().Teleport(Object(), _startPosition);
        Look(Idle);
    }
    void Work(float) override {
        const std::optional<float> since = SinceSetOff();
        if (since && *since >= _duration) return Fall(*since - _duration);
        const bool isHeavy = !FindRiders(*_solid).empty();
        if (isHeavy && !since) SetOff();
        if (!isHeavy && since) CallOff();
        Look(since ? Shakes : Idle);
    }
    void Fall(float time);
    void MoveTo(Vector3 place) { MoveWithRiders(Object(), _solid.Get(), place); }
    int CellsBelow() const;

    float _fallingTime = 0.1f;     // in seconds for each cell
    int _maxFallingDistance = 24;  // in cells, after which it looks for ground again
    int _fallingSound = -1;
    TEMPLATE_FIELDS(_fallingTime, _maxFallingDistance, _fallingSound)

    float _duration = 2;  // in seconds, from the first touch to the fall
    Ref<Collider> _solid;
    Vector3 _startPosition, _from, _to;
    float _fallStartTime = 0, _fallEndTime = 0;  // in seconds since it first fell
};
REGISTER_COMPONENT(DonutBlock)

void DonutBlock::Fall(float time) {
    if (_fallEndTime == 0) {
        _to = Object().Position();  // a rail may have moved it since the start
        Sounds->Play(_fallingSound, Object(), SameClipPlayType::Skip);
    }
    Look(Falls);
    if (time >= _fallEndTime) {
        MoveTo(_to);
        _fallStartTime = _fallEndTime == 0 ? 0 : time;
        const int cells = CellsBelow();
        _from = _to;
        _to = _from - Vector3{0, float(cells)};
        _fallEndTime = std::max(_fallStartTime + float(cells) * _fallingTime, 0.001f);
    }
    if (time >= _fallEndTime) return MoveTo(_to);
    const float share = (time - _fallStartTime) / (_fallEndTime - _fallStartTime);
    MoveTo(Lerp(_from, _to, share * share));
}

int DonutBlock::CellsBelow() const {
    constexpr float half = 0.25f;
    const CastHit ground = BoxCast(_to, {half, half}, {0, -1}, float(_maxFallingDistance) + 0.5f, "Ground");
    return ground ? int(ground.Distance - 0.5f + half + 0.01f) : _maxFallingDistance;
}

}  // namespace Orvanta

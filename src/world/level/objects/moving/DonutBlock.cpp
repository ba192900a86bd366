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

// A block that shakes while an agent stands on it. After some time the block falls, together with the agent,
// until it lands. If the ground below it then disappears, it falls again.
class DonutBlock final : public ClockworkObject,
                         public IPressureObject,
                         public IFromInteractionSave<UserDonutBlockSave> {
    enum State { Idle, Shakes, Falls };

    void SetUserData(const UserDonutBlockSave& save) override {
        constexpr float maxDuration = 3600;
        _duration = std::clamp(save.Duration, 0.f, maxDuration);
    }
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override {
        ClockworkObject::OnPlaced(level, cell);
        _solid = FindSolid(Object());
        Solids().Add(Object());
        _startPosition = _fallStart = _fallEnd = Object().Position();
    }

    void Reset() override {
        _fallStart = _fallEnd = _startPosition;
        _fallStartTime = _fallEndTime = 0;
        Solids().Teleport(Object(), _startPosition);
        SetModelState(Idle);
    }
    void Update(float) override {
        const std::optional<float> shakingTime = ActionTime();
        if (shakingTime && *shakingTime >= _duration) return Fall(*shakingTime - _duration);
        const bool hasRider = !FindRiders(*_solid).empty();
        if (hasRider && !shakingTime) StartAction();
        if (!hasRider && shakingTime) EndAction();
        SetModelState(shakingTime ? Shakes : Idle);
    }
    void Fall(float time);
    void StartFall(float startTime);
    void MoveTo(Vector3 position) { MoveWithRiders(Object(), _solid.Get(), position); }
    int FreeCellsBelow() const;

    float _fallingTime = 0.1f;     // in seconds for each cell
    int _maxFallingDistance = 24;  // in cells, after which it looks for ground again
    int _fallingSound = -1;
    TEMPLATE_FIELDS(_fallingTime, _maxFallingDistance, _fallingSound)

    float _duration = 2;  // in seconds, for which it shakes before it falls
    Ref<Collider> _solid;
    Vector3 _startPosition;
    Vector3 _fallStart, _fallEnd;  // positions of the current fall
    // In seconds since the block first fell. _fallEndTime is 0 until then, and always positive afterwards.
    float _fallStartTime = 0, _fallEndTime = 0;
};
REGISTER_COMPONENT(DonutBlock)

// Moves the block, which falls again and again in case the ground below it has disappeared. `time` is in
// seconds since the block first fell.
void DonutBlock::Fall(float time) {
    const bool isFirstFall = _fallEndTime == 0;
    if (isFirstFall) {
        _fallEnd = Object().Position();  // a rail may have moved the block since the start
        Sounds->Play(_fallingSound, Object(), SameClipPlayType::Skip);
    }
    SetModelState(Falls);
    const bool isPreviousFallOver = time >= _fallEndTime;  // also true if there was none
    if (isPreviousFallOver) {
        MoveTo(_fallEnd);
        StartFall(isFirstFall ? 0 : time);
    }
    const bool isNewFallOver = time >= _fallEndTime;  // a block that lies on the ground falls 0 cells deep
    if (isNewFallOver) return MoveTo(_fallEnd);
    // On a client, `time` gets smaller if the authority has set off the block later than the client predicted.
    if (time <= _fallStartTime) return MoveTo(_fallStart);
    const float fractionOfTime = (time - _fallStartTime) / (_fallEndTime - _fallStartTime);
    const float fractionOfDepth = fractionOfTime * fractionOfTime;  // the fall gets faster
    MoveTo(Lerp(_fallStart, _fallEnd, fractionOfDepth));
}

// Starts a fall from where the previous one ended to the ground below. While the block lies on the ground,
// each fall is 0 cells deep and ends at once. So the next tick starts another fall, which is deeper if the
// ground has disappeared.
void DonutBlock::StartFall(float startTime) {
    constexpr float minEndTime = 0.001f;
    const int depth = FreeCellsBelow();
    _fallStartTime = startTime;
    _fallStart = _fallEnd;
    _fallEnd = _fallStart - Vector3{0, float(depth)};
    _fallEndTime = std::max(_fallStartTime + float(depth) * _fallingTime, minEndTime);
}

int DonutBlock::FreeCellsBelow() const {
    constexpr float halfSize = 0.25f, tolerance = 0.01f;
    constexpr float toLowerSide = 0.5f;  // from the block's center
    const CastHit ground =
        BoxCast(_fallEnd, {halfSize, halfSize}, {0, -1}, float(_maxFallingDistance) + toLowerSide, "Ground");
    return ground ? int(ground.Distance - toLowerSide + halfSize + tolerance) : _maxFallingDistance;
}

}  // namespace Orvanta

#include <algorithm>
#include <optional>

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
        _startPosition = Object().Position();
    }
    void OnAttachedToRail(ClockworkObject& rail) override { _rail = &rail; }

    void Reset() override {
        _path.reset();
        Solids().Teleport(Object(), _startPosition);
        SetModelState(Idle);
    }
    void Update(float) override {
        const std::optional<float> shakingTime = ActionTime();
        if (shakingTime && *shakingTime >= _duration) return Fall(*shakingTime - _duration);
        const bool hasFallenByMistake = _path && !shakingTime;
        if (hasFallenByMistake) UndoFall();
        const bool hasRider = !FindRiders(*_solid).empty();
        if (hasRider && !shakingTime) StartAction();
        if (!hasRider && shakingTime) EndAction();
        SetModelState(shakingTime ? Shakes : Idle);
    }

    // A fall from one position to the ground below it. The times are in seconds since the block first fell.
    struct FallPath {
        Vector3 Start, End;
        float StartTime, EndTime;

        bool IsOver(float time) const { return time >= EndTime; }
        Vector3 PositionAt(float time) const;
    };
    void Fall(float time);
    void UndoFall();
    FallPath FindPathToGround(Vector3 start, float startTime) const;
    int FreeCellsBelow(Vector3 position) const;
    void MoveTo(Vector3 position) { MoveWithRiders(Object(), _solid.Get(), position); }

    float _fallingTime = 0.1f;     // in seconds for each cell
    int _maxFallingDistance = 24;  // in cells, after which it looks for ground again
    int _fallingSound = -1;
    TEMPLATE_FIELDS(_fallingTime, _maxFallingDistance, _fallingSound)

    float _duration = 2;  // in seconds, for which it shakes before it falls
    Ref<Collider> _solid;
    Ref<ClockworkObject> _rail;  // null if the block isn't on one
    Vector3 _startPosition;
    std::optional<FallPath> _path;  // empty until the block falls
};
REGISTER_COMPONENT(DonutBlock)

// Moves the block along its path to the ground. `time` is in seconds since the block first fell.
void DonutBlock::Fall(float time) {
    if (!_path) {
        Sounds->Play(_fallingSound, Object(), SameClipPlayType::Skip);
        _path = FindPathToGround(Object().Position(), /*startTime=*/0);
    }
    SetModelState(Falls);
    MoveTo(_path->PositionAt(time));
    // The ground can disappear later, so a block that has landed looks for it again in each tick. While the
    // ground is still there, the new path ends where it starts, and the block stays in place.
    const bool hasLanded = _path->IsOver(time);
    if (hasLanded) _path = FindPathToGround(_path->End, time);
}

// Called if a client has wrongly predicted a fall. Returns the block to its start.
void DonutBlock::UndoFall() {
    Reset();
    // A rail stops moving a block that has fallen off it. The rail's own Reset lets it move the block again,
    // to where the block is on the authority.
    if (_rail) _rail->Reset();
}

DonutBlock::FallPath DonutBlock::FindPathToGround(Vector3 start, float startTime) const {
    const auto depth = float(FreeCellsBelow(start));
    return {
        .Start = start,
        .End = start - Vector3{0, depth},
        .StartTime = startTime,
        .EndTime = startTime + depth * _fallingTime,
    };
}

Vector3 DonutBlock::FallPath::PositionAt(float time) const {
    if (IsOver(time)) return End;
    // On a client, `time` can go back: the authority may have set off the block later than predicted.
    if (time <= StartTime) return Start;
    const float fractionOfTime = (time - StartTime) / (EndTime - StartTime);
    const float fractionOfDepth = fractionOfTime * fractionOfTime;  // the fall gets faster
    return Lerp(Start, End, fractionOfDepth);
}

int DonutBlock::FreeCellsBelow(Vector3 position) const {
    constexpr float halfSize = 0.25f, tolerance = 0.01f;
    constexpr float toLowerSide = 0.5f;  // from the block's center
    const CastHit ground =
        BoxCast(position, {halfSize, halfSize}, {0, -1}, float(_maxFallingDistance) + toLowerSide, "Ground");
    return ground ? int(ground.Distance - toLowerSide + halfSize + tolerance) : _maxFallingDistance;
}

}  // namespace Orvanta

/*
 * Ties an object to LevelClock. OnPlaced measures the colliders and registers the object, and the
 * number it gets back identifies its action in StartAction, EndAction and ActionTime, which
 * therefore need OnPlaced to have run. The start tick stays with the clock.
 */
#include "level/objects/moving/ClockworkObject.h"

#include <algorithm>

#include "collision/Collider.h"
#include "level/objects/moving/LevelClock.h"
#include "network/TickTimer.h"
#include "objects/GameObject.h"
#include "show/Visual.h"

namespace Orvanta {

void ClockworkObject::OnPlaced(LevelSpawner&, Vector2Int) {
    SetColliderBounds(Object());
    if (LevelClock* clock = LevelClock::Instance->Get()) _number = clock->Register(*this);
}

void ClockworkObject::SetColliderBounds(const GameObject& object) {
    // Growing from the object's own position means that an object without colliders gets bounds of
    // no size there.
    Vector3 min = object.Position(), max = min;
    for (const Collider* collider : object.GetAll<Collider>(Inactive::Include)) {
        const Bounds bounds = collider->WorldBounds();
        min = {std::min(min.x, bounds.Min().x), std::min(min.y, bounds.Min().y)};
        max = {std::max(max.x, bounds.Max().x), std::max(max.y, bounds.Max().y)};
    }
    // An object at x = 10 whose collider reaches from 9 to 12 stores -1 to 2, which stays valid
    // when it moves.
    _colliderBounds = Bounds::Between(min - object.Position(), max - object.Position());
}

Vector3 ClockworkObject::PositionAt(float) const {
    return Object().Position();
}

void ClockworkObject::StartAction() const {
    if (LevelClock* clock = LevelClock::Instance->Get()) clock->StartAction(_number);
}

void ClockworkObject::EndAction() const {
    if (LevelClock* clock = LevelClock::Instance->Get()) clock->EndAction(_number);
}

std::optional<float> ClockworkObject::ActionTime() const {
    const int startTick = (*LevelClock::Instance)->ActionStartTick(_number);
    if (startTick == LevelClock::NoTick) return {};
    return SecondsSince(startTick);
}

void ClockworkObject::SetModelState(int state) {
    // Subclasses may call this in each tick, since without this check the animations would restart
    // every time.
    if (_shownState == state) return;
    _shownState = state;
    Visual& model = *Object().Find("Model")->Get<Visual>();
    model.Set("objectState", float(state));
    model.Restart();
}

}  // namespace Orvanta

#include "level/objects/moving/ClockworkObject.h"

#include <algorithm>

#include "collision/Collider.h"
#include "level/objects/moving/LevelClock.h"
#include "network/TickTimer.h"
#include "objects/GameObject.h"
#include "show/Visual.h"

namespace Orvanta {

void ClockworkObject::OnPlaced(LevelSpawner&, Vector2Int) {
    SetReach(Object());
    if (LevelClock* clock = LevelClock::Instance->Get()) _number = clock->Add(*this);
}

void ClockworkObject::SetReach(const GameObject& object) {
    Vector3 min = object.Position(), max = min;
    for (const Collider* collider : object.GetAll<Collider>(Inactive::Include)) {
        const Bounds bounds = collider->WorldBounds();
        min = {std::min(min.x, bounds.Min().x), std::min(min.y, bounds.Min().y)};
        max = {std::max(max.x, bounds.Max().x), std::max(max.y, bounds.Max().y)};
    }
    _reach = Bounds::Between(min - object.Position(), max - object.Position());
}

Vector3 ClockworkObject::PlaceAt(float) const {
    return Object().Position();
}

std::optional<float> ClockworkObject::SinceSetOff() const {
    const int at = (*LevelClock::Instance)->SetOffAt(_number);
    if (!at) return {};
    return SecondsSince(at);
}

void ClockworkObject::SetOff() const {
    if (LevelClock* clock = LevelClock::Instance->Get()) clock->SetOff(_number);
}

void ClockworkObject::CallOff() const {
    if (LevelClock* clock = LevelClock::Instance->Get()) clock->CallOff(_number);
}

void ClockworkObject::Look(int mood) {
    if (std::exchange(_mood, mood) == mood) return;
    Visual& model = *Object().Find("Model")->Get<Visual>();
    model.Set("mood", float(mood));
    model.Restart();
}

}  // namespace Orvanta

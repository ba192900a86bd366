#include <algorithm>

#include "collision/Collider.h"
#include "core/Text.h"
#include "level/objects/TutorialTrigger.h"
#include "network/NetworkRunner.h"
#include "network/TickTimer.h"
#include "objects/GameObject.h"
#include "objects/Scenes.h"
#include "simulation/actor/Agent.h"

// Invisible areas of a level that detect what enters them.

namespace Orvanta {

namespace {

// Resizes the box of an area. The area extends to the right and upwards from the cell on which the map has
// placed it.
void ResizeToCells(BoxCollider& box, int width, int height) {
    const Vector3 size{float(std::max(width, 1)), float(std::max(height, 1))};
    box.SetSize(size);
    box.SetOffset((size - Vector3{1, 1}) * 0.5f);
}

}  // namespace

// An area that posts a TriggerEvent when anything enters it. For a while after that, it ignores what enters.
class TriggerArea final : public PlatformObject, public IFromInteractionSave<UserTriggerAreaSave> {
    void SetUserData(const UserTriggerAreaSave& save) override {
        constexpr float minDuration = 0.1f, maxDuration = 600;
        ResizeToCells(*Object().Get<BoxCollider>(), save.Width, save.Height);
        _triggerID = save.TriggerID;
        _duration = std::clamp(save.Duration, minDuration, maxDuration);
    }
    void OnTriggerEnter(Collider&) override {
        const NetworkRunner* runner = NetworkRunner::Current();
        const bool isAuthority = runner && runner->IsServer();
        if (!isAuthority || !IsRaceRunning() || !_triggerTimer.ExpiredOrNotRunning()) return;
        _triggerTimer = TickTimer::FromSeconds(_duration);
        Post(TriggerEvent{_triggerID});
    }

    int _triggerID = 1;
    float _duration = 2;  // seconds until it can post the next event
    TickTimer _triggerTimer;
};
REGISTER_COMPONENT(TriggerArea)

REGISTER_COMPONENT(TutorialTrigger)

const TutorialTrigger& TutorialTrigger::Get(int number) {
    for (const TutorialTrigger* area : LoadedScenes().GetAll<TutorialTrigger>())
        if (area->_event.TriggerNumber == number) return *area;
    throw std::runtime_error(Format("This level has no TutorialTrigger with the number {0}", number));
}

void TutorialTrigger::SetUserData(const UserTutorialTriggerSave& save) {
    ResizeToCells(*Object().Get<BoxCollider>(), save.TriggerWidth, save.TriggerHeight);
    _event = {save.TriggerID, save.TriggerNumber};
}

void TutorialTrigger::OnTriggerEnter(Collider& other) {
    const Agent* agent = AgentOf(other);
    if (agent && agent->HasStateAuthority() && agent->IsLocal() && IsRaceRunning()) Post(_event);
}

}  // namespace Orvanta

#include <algorithm>

#include "collision/Collider.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/PlatformObject.h"
#include "level/objects/TriggerEvents.h"
#include "network/NetworkRunner.h"
#include "network/TickTimer.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

// Parts of a level that nobody sees, and that notice who comes in.

namespace Orvanta {

namespace {

// From its cell to the right and up.
void Cover(BoxCollider& box, int width, int height) {
    const Vector3 size{float(std::max(width, 1)), float(std::max(height, 1))};
    box.SetSize(size);
    box.SetOffset((size - Vector3{1, 1}) * 0.5f);
}

}  // namespace

// Whatever comes in sets off what has its number, and then nothing does for a while.
class TriggerArea final : public PlatformObject, public IFromInteractionSave<UserTriggerAreaSave> {
    void SetUserData(const UserTriggerAreaSave& save) override {
        constexpr float shortest = 0.1f, longest = 600;
        Cover(*Object().Get<BoxCollider>(), save.Width, save.Height);
        _triggerID = save.TriggerID;
        _duration = std::clamp(save.Duration, shortest, longest);
    }
    void OnTriggerEnter(Collider&) override {
        const NetworkRunner* runner = NetworkRunner::Current();
        if (!runner || !runner->IsServer() || !IsRunning() || !_triggerTimer.ExpiredOrNotRunning()) return;
        _triggerTimer = TickTimer::FromSeconds(_duration);
        Post(TriggerEvent{_triggerID});
    }

    int _triggerID = 1;
    float _duration = 2;  // seconds
    TickTimer _triggerTimer;
};
REGISTER_COMPONENT(TriggerArea)

// Tells the tutorial how far its player has come.
class TutorialTrigger final : public PlatformObject, public IFromInteractionSave<UserTutorialTriggerSave> {
    void SetUserData(const UserTutorialTriggerSave& save) override {
        Cover(*Object().Get<BoxCollider>(), save.TriggerWidth, save.TriggerHeight);
        _event = {save.TriggerID, save.TriggerNumber};
    }
    void OnTriggerEnter(Collider& other) override {
        const Agent* agent = AgentOf(other);
        if (agent && agent->HasStateAuthority() && agent->IsLocal() && IsRunning()) Post(_event);
    }

    TutorialTriggerEvent _event;
};
REGISTER_COMPONENT(TutorialTrigger)

}  // namespace Orvanta

#include "collision/CapsuleMover.h"
#include "collision/Collider.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/PlatformObject.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A platform that runners can jump through from below and then stand on. The platform's trigger covers the
// space below it. Runners in this space don't collide with the platform.
class OneWayPlatform final : public PlatformObject, public IFromInteractionSave<UserOneWayPlatformSave> {
    void SetUserData(const UserOneWayPlatformSave& save) override {
        SetLength(save.Length);
        Object().SetRotation(Quaternion::About({0, 0, 1}, save.Angle));
    }
    void OnTriggerEnter(Collider& other) override {
        if (CapsuleMover* mover = MoverOf(other)) _platformCollider->Ignore(*mover);
    }
    void OnTriggerExit(Collider& other) override {
        if (CapsuleMover* mover = MoverOf(other)) _platformCollider->StopIgnoring(*mover);
    }
    static CapsuleMover* MoverOf(const Collider& other) { return other.Object().Get<CapsuleMover>(); }

    Ref<Collider> _platformCollider;
    TEMPLATE_FIELDS(_platformCollider)
};
REGISTER_COMPONENT(OneWayPlatform)

}  // namespace Orvanta

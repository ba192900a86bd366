#include "level/format/InteractionSaves.h"
#include "level/objects/PlatformObject.h"
#include "objects/GameObject.h"

namespace Orvanta {

// Goes where its rail leads, with its middle on it, and takes along whoever stands on it. A tilted one lets them slip.
class MovingPlatform final : public PlatformObject, public IFromInteractionSave<UserMovingPlatformSave> {
    void SetUserData(const UserMovingPlatformSave& save) override {
        const int length = std::max(save.Length, 1);
        SetLength(length, float(length - 1) / 2);
        Object().SetRotation(Quaternion::About({0, 0, 1}, save.Angle));
    }
};
REGISTER_COMPONENT(MovingPlatform)

}  // namespace Orvanta

/*
 * Derives a place from the runner's by adding a fixed offset.
 */
#include "tutorial/race/rivals/SpawnTarget.h"

namespace Orvanta {

class FromLocalAgentTarget final : public SpawnTarget {
    Vector3 GetTargetPosition(Vector3 sourcePosition) const override {
        // The offset isn't turned with the runner: (3, 0, 0) moves x from 10 to 13 whichever way
        // it faces.
        return sourcePosition + _additivePosition;
    }
    Quaternion GetTargetRotation(Quaternion sourceRotation) const override {
        return _lookOtherSide ? Quaternion::Look(-(sourceRotation * Vector3::Forward())) : sourceRotation;
    }

    Vector3 _additivePosition;
    bool _lookOtherSide = false;
    TEMPLATE_FIELDS(_additivePosition, _lookOtherSide)
};
REGISTER_COMPONENT(FromLocalAgentTarget)

}  // namespace Orvanta

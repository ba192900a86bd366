#pragma once

#include "level/format/InteractionSaves.h"
#include "level/objects/moving/ClockworkObject.h"

namespace Orvanta {

// Pushes along whatever lies on it: runners, creatures, effects that lie about, and pushing blocks.
class ConveyorBelt final : public ClockworkObject, public IFromInteractionSave<UserConveyorBeltSave> {
public:
    Vector3 Step() const;  // in a tick

private:
    void SetUserData(const UserConveyorBeltSave& save) override;
    void Rest() override {}
    void Work(float time) override;

    Ref<Collider> _belt;
    float _speed = 0;  // cells a second, to the right
};

}  // namespace Orvanta

#pragma once

#include "level/format/InteractionSaves.h"
#include "level/objects/moving/ClockworkObject.h"

namespace Orvanta {

// A belt that carries what is on it: runners, creatures, blocks that runners can push, and some effects, such
// as jump pads.
class ConveyorBelt final : public ClockworkObject, public IFromInteractionSave<UserConveyorBeltSave> {
public:
    Vector3 MovementPerTick() const;

private:
    void SetUserData(const UserConveyorBeltSave& save) override;
    void Reset() override {}
    void Update(float time) override;

    Ref<Collider> _belt;
    float _speed = 0;  // in cells a second, positive to the right
};

}  // namespace Orvanta

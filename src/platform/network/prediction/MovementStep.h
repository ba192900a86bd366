#pragma once

#include <cstring>
#include <span>
#include <type_traits>

namespace Orvanta {

class Prediction;

// The movement of a runner whose player must not wait for the authority. Its networked behaviour implements
// the step and calls Run() once in each tick. Its NetworkObject ticks only WhereControlled.
//
//     struct MoverFields { float GroundSpeed = 0; TickTimer DoubleJump; };
//
//     class Mover final : public NetworkTransform, public MovementStep<MoverFields> {
//         void Tick() override { Run(); }
//         void Step() override {
//             GameplayInput input;
//             if (GetInput(input)) ...
//             Object().SetPosition(...);
//         }
//     };
//
// On the peer that controls the runner, past ticks are stepped again when the authority disagrees. The step
// gets the input of that tick, and moving solids stand where they stood. Runner().IsForward() is false then.
// So the step writes only the pose, properties that are declared ComputedBy::Movement, and Fields. Everything
// else belongs outside of it (skills, items, what is seen and heard): what others change between two steps is
// recorded and changed again.
class AnyMovementStep {
public:
    void Run();

protected:
    ~AnyMovementStep() = default;
    virtual void Step() = 0;
    virtual std::span<std::byte> FieldBytes() = 0;

private:
    friend class Prediction;
    Prediction* _prediction = nullptr;
};

template <class LocalFields>
class MovementStep : public AnyMovementStep {
protected:
    static_assert(std::is_trivially_copyable_v<LocalFields>, "the fields are saved and restored as bytes");

    // What the step remembers from tick to tick and doesn't share.
    LocalFields Fields{};

private:
    std::span<std::byte> FieldBytes() final { return std::as_writable_bytes(std::span(&Fields, 1)); }
};

}  // namespace Orvanta

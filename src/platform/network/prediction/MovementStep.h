#pragma once

#include <cstring>
#include <span>
#include <type_traits>

namespace Orvanta {

class Prediction;

// The movement of a runner that is predicted on the client of its player, which doesn't wait for the
// authority. The runner's networked behaviour implements Step() and calls Run() once in each tick. Its
// NetworkObject ticks only WhereControlled.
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
// If the authority's state of a past tick differs from the predicted one, the client calls Step() again for
// all ticks since that one. Each of these calls gets the input of its tick, and moving solids are moved back
// to where they were in that tick. Runner().IsRerunningTicks() is true meanwhile. So Step() may only write
// the pose, properties that are declared ComputedBy::Movement, and Fields. Everything else, such as skills,
// items, effects and sounds, belongs outside of Step(): what other code changes on the runner between two
// steps is recorded and applied again.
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

    // The values that Step() keeps from tick to tick, apart from the replicated ones.
    LocalFields Fields{};

private:
    std::span<std::byte> FieldBytes() final { return std::as_writable_bytes(std::span(&Fields, 1)); }
};

}  // namespace Orvanta

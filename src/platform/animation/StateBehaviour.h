#pragma once

#include <string_view>

#include "objects/Component.h"

namespace Orvanta {

class Animator;

// Where a layer of an animator is.
struct AnimatorState {
    std::string_view Name;
    std::string_view Clip;
    // Share of the clip that has passed. Loops count on from 1; what doesn't loop stops just short of it.
    double NormalizedTime = 0;
    float Length = 0;  // of the clip, in seconds
    float Speed = 1;   // the state's own
};

// What a game does while an animator is in one of its states. The animator's definition names the class at the
// state, and the animator adds one of it to its own object.
class StateBehaviour : public Component {
public:
    Animator& GetAnimator() const { return *_animator; }

protected:
    virtual void OnStateEnter(const AnimatorState&) {}
    virtual void OnStateUpdate(const AnimatorState&) {}  // in each frame that ends there
    virtual void OnStateExit(const AnimatorState&) {}

private:
    friend class Animator;
    Animator* _animator = nullptr;
};

}  // namespace Orvanta

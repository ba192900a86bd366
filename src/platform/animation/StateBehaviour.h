#pragma once

#include <string_view>

#include "objects/Component.h"

namespace Orvanta {

class Animator;

// The state of one layer of an animator.
struct AnimatorState {
    std::string_view Name;
    std::string_view Clip;
    // The fraction of the clip that has passed. For looping clips it grows beyond 1, and for other clips it
    // stops just below 1.
    double NormalizedTime = 0;
    float Length = 0;  // the length of the clip in seconds
    float Speed = 1;   // the state's speed from the definition
};

// A component that is notified while an animator is in a certain state. The state's definition names the
// component's class, and the animator adds the component to its own object.
class StateBehaviour : public Component {
public:
    Animator& GetAnimator() const { return *_animator; }

protected:
    virtual void OnStateEnter(const AnimatorState&) {}
    virtual void OnStateUpdate(const AnimatorState&) {}  // in each update that begins and ends in the state
    virtual void OnStateExit(const AnimatorState&) {}

private:
    friend class Animator;
    Animator* _animator = nullptr;
};

}  // namespace Orvanta

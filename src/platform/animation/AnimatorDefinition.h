#pragma once

#include <string>
#include <vector>

#include "animation/AnimatorKey.h"

namespace Orvanta {

// The clips of an animator and the states that play them. What refers to a clip, state or parameter holds its
// place in the list.
struct AnimatorDefinition {
    static constexpr size_t None = size_t(-1);

    enum class Kind { Bool, Number, Trigger };
    struct Parameter {
        std::string Name;
        AnimatorKey Key;
        Kind Holds = Kind::Bool;
        float Start = 0;
    };

    // A method that a clip calls when it gets to a moment; see ClipCall.h.
    struct Event {
        float At = 0;  // share of the clip
        std::string Call;
        double Number = 0;
        std::string Text;
    };
    struct Clip {
        std::string Name;  // also the model's name for it
        AnimatorKey Key;
        float Length = 0;  // seconds
        bool Loop = false;
        std::vector<Event> Events;  // in the order of their moments
    };

    struct Condition {
        enum class Test { True, False, Equal, Different, Above, Below };
        size_t Parameter = None;
        Test Is = Test::True;
        float Than = 0;
    };
    struct Transition {
        size_t To = None;
        std::vector<Condition> When;  // all of them
        float After = 0;              // share of the clip that has to pass first
        float Blend = 0;              // seconds
        bool Triggered = false;       // one of the conditions is a trigger
    };
    struct State {
        std::string Name;
        AnimatorKey Key;
        size_t Clip = None;
        float Speed = 1;
        size_t SpeedBy = None;  // a parameter that multiplies the speed
        size_t TimeBy = None;   // a parameter that takes the place of time, as a share of the clip
        std::vector<Transition> Next;
    };
    struct Layer {
        std::string Name;
        std::vector<State> States;  // it starts in the first one
        std::vector<Transition> FromAny;
    };

    std::vector<Parameter> Parameters;
    std::vector<Clip> Clips;
    std::vector<Layer> Layers;
};

}  // namespace Orvanta

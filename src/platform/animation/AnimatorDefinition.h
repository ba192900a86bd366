#pragma once

#include <string>
#include <vector>

#include "animation/AnimatorKey.h"
#include "assets/AssetKind.h"
#include "objects/templates/ComponentType.h"

namespace Orvanta {

// The clips of an animator and the states that play them, from a file or a template. The shortest definition
// has one state, with a clip of the same name that takes 0.8 seconds: { "states": { "On": 0.8 } }. An example
// with all features:
//
//     { "parameters": { "Running": false, "Pace": 1, "Angle": 0, "Jump": "trigger" },
//       "states": {
//         "Idle":  { "length": 1.2, "loop": true, "next": [{ "to": "Run", "when": "Running", "blend": 0.1 }] },
//         "Run":   { "clip": "RunFast", "length": 0.7, "loop": true, "speedBy": "Pace",
//                    "events": [{ "at": 0.2, "call": "Step", "with": "left" }],
//                    "next": [{ "to": "Idle", "when": "not Running and Pace < 2", "after": 0.5 }] },
//         "Leap":  { "length": 0.4, "behaviours": [{ "type": "DustBehaviour", "amount": 3 }], "next": ["Idle"] },
//         "Swing": { "length": 1, "timeBy": "Angle" },
//         "Hit":   0.3 },
//       "fromAny": ["Hit", { "to": "Leap", "when": "Jump" }] }
//
// "next" and "fromAny" list transitions. The first one whose condition holds is taken. "after" is the
// fraction of the clip that has to pass first. If the clip loops and "after" is at most 1, the transition can
// be taken once in each loop, when the clip passes that point. A transition in "next" without "when" and
// "after" is taken at the end of the clip. A transition in "fromAny" without "when" needs a trigger with the
// name of its target state. If there are several layers, each has its own "states" and "fromAny":
//
//     { "layers": { "Body": { ... }, "Face": { ... } } }
struct AnimatorDefinition {
    static constexpr AssetSource Source{.Extension = ".animator.json"};
    static AnimatorDefinition FromFile(const AssetFile& file);

    // The definition refers to parameters, clips and states by their index in the lists below. The index None
    // refers to nothing.
    static constexpr size_t None = size_t(-1);

    enum class ParameterType { Bool, Number, Trigger };
    struct Parameter {
        std::string Name;
        AnimatorKey Key;
        ParameterType Type = ParameterType::Bool;
        float InitialValue = 0;
    };

    // A method that is called at a certain time of a clip; see ClipCall.h.
    struct Event {
        float At = 0;  // from 0, the start of the clip, to 1, its end
        std::string Call;
        double Number = 0;  // the argument, if it is a number
        std::string Text;   // the argument, if it is a text
    };
    struct Clip {
        std::string Name;  // the same as in the model
        AnimatorKey Key;
        float Length = 0;  // seconds
        bool Loop = false;
        std::vector<Event> Events;  // sorted by time
    };

    struct Condition {
        enum class Operator { IsTrue, IsFalse, Equals, Differs, IsAbove, IsBelow };
        size_t Parameter = None;
        Operator Test = Operator::IsTrue;
        float ComparedTo = 0;
    };
    struct Transition {
        size_t To = None;
        std::vector<Condition> When;  // all of them must hold
        float After = 0;              // the fraction of the clip that has to pass first
        float Blend = 0;              // seconds
        bool HasTrigger = false;      // one of the conditions is a trigger
    };
    struct Behaviour {
        const ComponentType* Type = nullptr;
        std::vector<std::pair<const ComponentType::Field*, std::shared_ptr<void>>> Fields;
    };
    struct State {
        std::string Name;
        AnimatorKey Key;
        size_t Clip = None;
        float Speed = 1;
        size_t SpeedParameter = None;  // multiplies the speed
        size_t TimeParameter = None;   // sets the position in the clip, from 0 to 1
        std::vector<Transition> Next;
        std::vector<Behaviour> Behaviours;
    };
    struct Layer {
        std::string Name;
        std::vector<State> States;  // the first one is the initial state
        std::vector<Transition> FromAny;
    };

    std::vector<Parameter> Parameters;
    std::vector<Clip> Clips;
    std::vector<Layer> Layers;

    float ClipLength(AnimatorKey key) const;  // in seconds; 0 if there is no such clip
};

// Reads a field of a template, which contains either the key of an animator definition's file or the
// definition itself.
void ReadValue(const TemplateValue& from, Asset<AnimatorDefinition>& into);

}  // namespace Orvanta

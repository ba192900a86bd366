#pragma once

#include <string>
#include <vector>

#include "animation/AnimatorKey.h"
#include "assets/AssetKind.h"
#include "objects/templates/ComponentType.h"

namespace Orvanta {

// The clips of an animator and the states that play them, as a file or a template gives them. The shortest has
// one state, whose clip has the same name and takes 0.8 seconds: { "states": { "On": 0.8 } }. The rest by example:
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
// The first open way of a list is taken. "after" is the share of the clip that has to pass first. A way without
// conditions opens at the clip's end; in "fromAny" it takes the trigger that is called like the state.
// More layers have their own "states" and "fromAny": { "layers": { "Body": { ... }, "Face": { ... } } }.
struct AnimatorDefinition {
    static constexpr AssetSource Source{.Extension = ".animator.json"};
    static AnimatorDefinition FromFile(const AssetFile& file);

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
    struct Behaviour {
        const ComponentType* Type = nullptr;
        std::vector<std::pair<const ComponentType::Field*, std::shared_ptr<void>>> Fields;
    };
    struct State {
        std::string Name;
        AnimatorKey Key;
        size_t Clip = None;
        float Speed = 1;
        size_t SpeedBy = None;  // a parameter that multiplies the speed
        size_t TimeBy = None;   // a parameter that takes the place of time, as a share of the clip
        std::vector<Transition> Next;
        std::vector<Behaviour> Behaviours;
    };
    struct Layer {
        std::string Name;
        std::vector<State> States;  // it starts in the first one
        std::vector<Transition> FromAny;
    };

    std::vector<Parameter> Parameters;
    std::vector<Clip> Clips;
    std::vector<Layer> Layers;

    float ClipLength(AnimatorKey clip) const;  // in seconds, 0 if there is none
};

// In a template it is the key of a file, or the definition itself.
void ReadValue(const TemplateValue& from, Asset<AnimatorDefinition>& into);

}  // namespace Orvanta

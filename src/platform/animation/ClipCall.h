#pragma once

#include <type_traits>

#include "animation/AnimatorDefinition.h"

// Lets animation clips call a component's method by its name. Use it in the component's .cpp, at namespace
// scope:
//
//     CLIP_CALL(MeteorRain, DropMeteor)
//
// The clip event { "at": 0.4, "call": "DropMeteor", "with": 2.5 } then calls the method of a component on the
// animator's object or, if none has it, on the nearest parent. The method has no parameter, a number or a
// text.
#define CLIP_CALL(Class, Method)                                                                      \
    [[maybe_unused]] static const bool clipCall##Class##Method = Orvanta::detail::RegisterClipCall(   \
        #Method, [](Orvanta::Component& component, const Orvanta::AnimatorDefinition::Event& event) { \
            auto* target = dynamic_cast<Class*>(&component);                                          \
            if (target) Orvanta::detail::CallWith(*target, &Class::Method, event);                    \
            return target != nullptr;                                                                 \
        });

namespace Orvanta {

class Component;
class GameObject;

void CallFromClip(GameObject& animated, const AnimatorDefinition::Event& event);
bool IsClipCall(std::string_view method);

namespace detail {

using ClipCall = bool (*)(Component& component, const AnimatorDefinition::Event& event);
bool RegisterClipCall(std::string_view method, ClipCall call);

template <class Target, class Class, class Result>
void CallWith(Target& target, Result (Class::*method)(), const AnimatorDefinition::Event&) {
    (target.*method)();
}
template <class Target, class Class, class Result, class Argument>
void CallWith(Target& target, Result (Class::*method)(Argument), const AnimatorDefinition::Event& event) {
    if constexpr (std::is_arithmetic_v<std::remove_cvref_t<Argument>>)
        (target.*method)(std::remove_cvref_t<Argument>(event.Number));
    else
        (target.*method)(event.Text);
}

}  // namespace detail
}  // namespace Orvanta

#include "animation/ClipCall.h"

#include "events/UncaughtError.h"
#include "objects/GameObject.h"

namespace Orvanta {

namespace {

// The functions that CLIP_CALL has registered, by the name of the method that they call. Several classes can
// have a method of the same name.
std::unordered_multimap<std::string_view, detail::ClipCall>& Calls() {
    static std::unordered_multimap<std::string_view, detail::ClipCall> calls;
    return calls;
}

// Calls the event's method on the first component of the object that has this method. Returns false if no
// component has it.
bool CallOnComponent(const GameObject& object, const AnimatorDefinition::Event& event) {
    const auto [first, last] = Calls().equal_range(event.Call);
    for (Component* component : object.Components())
        for (auto call = first; call != last; ++call)
            if (call->second(*component, event)) return true;
    return false;
}

}  // namespace

bool detail::RegisterClipCall(std::string_view method, ClipCall call) {
    Calls().emplace(method, call);
    return true;
}

bool IsClipCall(std::string_view method) {
    return Calls().contains(method);
}

void CallFromClip(GameObject& animated, const AnimatorDefinition::Event& event) {
    try {
        for (const GameObject* object = &animated; object; object = object->Parent())
            if (CallOnComponent(*object, event)) return;
    } catch (...) {
        LogUncaught("the clip event " + event.Call, animated.Name());
    }
}

}  // namespace Orvanta

#include "network/session/ChangeReporter.h"

#include "network/NetworkObject.h"

namespace Orvanta {

void ChangeReporter::Report(std::span<NetworkObject* const> objects) {
    constexpr int maxPasses = 8;
    _objects.assign(objects.begin(), objects.end());
    for (int pass = 0; pass < maxPasses && RunPass(); ++pass) {
    }
}

bool ChangeReporter::RunPass() {
    _states.clear();
    _changed.clear();
    for (const Ref<NetworkObject>& object : _objects)
        if (object && object->IsValid() && object->AppendChange(_states))
            _changed.push_back({object, object->Id(), object->State().size()});
    // For each changed object, _states contains the previous state and then the current one.
    const uint32_t* previous = _states.data();
    for (const Changed& changed : _changed) {
        const uint32_t* current = previous + changed.stateWords;
        if (changed.object && changed.object->IsValid() && changed.object->Id() == changed.id)
            changed.object->RunChangeCallbacks(previous, current);
        previous = current + changed.stateWords;
    }
    return !_changed.empty();
}

}  // namespace Orvanta

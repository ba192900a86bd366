#include "network/session/ChangeReporter.h"

#include "network/NetworkObject.h"

namespace Orvanta {

void ChangeReporter::Report(std::span<NetworkObject* const> objects) {
    constexpr int maxPasses = 8;
    _objects.assign(objects.begin(), objects.end());
    for (int pass = 0; pass < maxPasses; ++pass) {
        const bool hasChanges = RunPass();
        if (!hasChanges) return;
    }
}

// Lists the changed objects in _changed, and their previous and current states in _states.
void ChangeReporter::CollectChanges() {
    _states.clear();
    _changed.clear();
    for (const Ref<NetworkObject>& object : _objects)
        if (object && object->IsValid() && object->AppendChangedStates(_states))
            _changed.push_back({object, object->Id(), object->State().size()});
}

// Calls the change callbacks for everything that has changed since the last pass. Returns false if nothing
// has changed.
bool ChangeReporter::RunPass() {
    CollectChanges();
    // _states has two states of each changed object: the previous one, and then the current one.
    const uint32_t* previousState = _states.data();
    for (const Changed& changed : _changed) {
        const uint32_t* currentState = previousState + changed.stateWords;
        const bool isSameObject =
            changed.object && changed.object->IsValid() && changed.object->Id() == changed.id;
        if (isSameObject) changed.object->RunChangeCallbacks(previousState, currentState);
        previousState = currentState + changed.stateWords;
    }
    return !_changed.empty();
}

}  // namespace Orvanta

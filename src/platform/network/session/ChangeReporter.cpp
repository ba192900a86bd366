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

void ChangeReporter::Report(NetworkObject& object) {
    NetworkObject* const objects[] = {&object};
    Report(objects);
}

// Lists the changed objects in _changed, and their previous and current states in _states.
void ChangeReporter::CollectChanges() {
    _states.clear();
    _changed.clear();
    for (const Ref<NetworkObject>& object : _objects) {
        const size_t statesOffset = _states.size();
        if (object && object->IsValid() && object->AppendChangedStates(_states))
            _changed.push_back({object, object->Id(), statesOffset});
    }
}

// Calls the change callbacks for everything that has changed since the last pass. Returns false if nothing
// has changed.
bool ChangeReporter::RunPass() {
    CollectChanges();
    for (const Changed& changed : _changed) {
        if (!IsStillSpawned(changed.object, changed.id)) continue;  // an earlier callback has despawned it
        // In _states, the current state of an object follows the previous one.
        const uint32_t* previousState = &_states[changed.statesOffset];
        const uint32_t* currentState = previousState + changed.object->State().size();
        changed.object->RunChangeCallbacks(previousState, currentState);
    }
    return !_changed.empty();
}

}  // namespace Orvanta

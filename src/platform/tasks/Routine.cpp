#include "tasks/Routine.h"

#include "tasks/TaskLoop.h"

namespace Orvanta {

void Routine::Stop() {
    if (_state && _state->Producer) _state->Producer->Stop();
}

static detail::Coroutine* FindRunningRoutine(const Referable& component) {
    const auto& routines = Tasks().Coroutines(detail::Coroutine::OfRoutine);
    for (detail::Coroutine* routine = routines.First(); routine; routine = routines.Next(*routine))
        if (routine->Object() == &component && !routine->Stopped()) return routine;
    return nullptr;
}

void StopRoutines(const Referable& component) {
    const bool canHaveRoutines = component.Pinned();  // each coroutine pins its component
    if (!canHaveRoutines) return;
    // Search from the start each time, since destroying the local variables of one routine may end other
    // routines.
    while (detail::Coroutine* routine = FindRunningRoutine(component)) routine->Stop();
}

}  // namespace Orvanta

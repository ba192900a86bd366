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
    // Searches from the start each time, since destroying the locals of one routine may end others.
    while (detail::Coroutine* routine = FindRunningRoutine(component)) routine->Stop();
}

}  // namespace Orvanta

#include "tasks/Routine.h"

#include "tasks/TaskLoop.h"

namespace Orvanta {

void Routine::Stop() {
    if (_state && _state->Producer) _state->Producer->Stop();
}

void StopRoutines(const Referable& component) {
    detail::IntrusiveList<detail::Coroutine>& routines = Tasks().Coroutines(detail::Coroutine::OfRoutine);
    const auto next =
        [&]() -> detail::Coroutine* {  // searches anew each time: destroying one's locals may end others
        for (detail::Coroutine* coroutine = routines.First(); coroutine;
             coroutine = routines.Next(*coroutine))
            if (coroutine->Object() == &component && !coroutine->Stopped()) return coroutine;
        return nullptr;
    };
    while (detail::Coroutine* coroutine = next()) coroutine->Stop();
}

}  // namespace Orvanta

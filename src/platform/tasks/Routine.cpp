#include "tasks/Routine.h"

#include "tasks/TaskLoop.h"

namespace Orvanta {

void Routine::Stop() {
    if (_job && _job->DoneBy) _job->DoneBy->Stop();
}

void StopRoutines(const Referable& component) {
    detail::Ring<detail::Body>& routines = Tasks().Bodies(detail::Body::OfRoutine);
    const auto next = [&]() -> detail::Body* {  // asked anew each time: what one leaves behind may end others
        for (detail::Body* body = routines.First(); body; body = routines.After(*body))
            if (body->Object() == &component && !body->Stopped()) return body;
        return nullptr;
    };
    while (detail::Body* body = next()) body->Stop();
}

}  // namespace Orvanta

#pragma once

#include "ports/Port.h"

namespace Orvanta {

enum class DedicatedServerLifecycle { LifecycleUnknown, Pending, Ready, Reserved, Active, Terminated, Failed };

// Whoever started this process as a server hears how far it is.
class ServerLifeCyclePort {
public:
    virtual ~ServerLifeCyclePort() = default;
    virtual void Update(DedicatedServerLifecycle) {}
    // An update waits to be sent, or for its answer.
    virtual bool IsReporting() { return false; }
};

inline const Port<ServerLifeCyclePort> ServerLifeCycle;

}  // namespace Orvanta

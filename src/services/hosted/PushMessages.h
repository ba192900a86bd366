#pragma once

#include <string>

#include "ports/Port.h"

namespace Orvanta {

// Messages that reach players who aren't playing. There is no such service on a desktop.
class PushMessages {
public:
    virtual ~PushMessages() = default;
    virtual std::string Token() { return {}; }  // by which the backend reaches this device; empty if it can't
};

inline const Port<PushMessages> Push;

}  // namespace Orvanta

#pragma once

#include <string_view>

#include "ports/Port.h"

namespace Orvanta {

// The on-screen controls and what the player's hands feel.
class ControlPort {
public:
    virtual ~ControlPort() = default;
    virtual void Show() {}
    virtual void Hide() {}
    virtual void Haptic(std::string_view /*feedback*/) {}
};

inline const Port<ControlPort> Controls;

}  // namespace Orvanta

#pragma once

#include "effects/OVNetworkEffect.h"

// The visible shields around protected runners. They don't block hits themselves: each gives its owner a
// buff, whose status effect blocks the hits. When the buff ends, its status effect also removes the visible
// shield.

namespace Orvanta {

class Shield final : public OVNetworkEffect {
    void Begin() override { GiveBuffsToOwner(); }
    void End() override;
};

// A shield that repeatedly hits the agents that it touches.
class SuperArmor final : public OVNetworkEffect {
public:
    void OnBlocked();

private:
    void Begin() override { GiveBuffsToOwner(); }
    bool OnHit(Agent& target) override;
};

class SpeedShield : public OVNetworkEffect {
public:
    virtual void StartBoostOnBadStatusBlock();

private:
    void Begin() override { GiveBuffsToOwner(); }
    void End() override { ShowEndEffect(); }
};

// A shield that bursts when an agent touches it, and when its buff ends. The buff ends when it has blocked a
// hit, or when its time is over.
class SlimeShield final : public OVNetworkEffect {
    void Begin() override { GiveBuffsToOwner(); }
    bool OnHit(Agent& target) override;
    void End() override;
};

}  // namespace Orvanta

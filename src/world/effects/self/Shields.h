#pragma once

#include "effects/OVNetworkEffect.h"

// The visible shields around protected runners. Each effect here gives its owner a buff when it begins. The
// status effect of that buff does the blocking, and removes the visible shield when it ends.

namespace Orvanta {

class Shield final : public OVNetworkEffect {
    void Begin() override { BuffOwner(); }
    void End() override;
};

// Also hits the agents that it touches, repeatedly.
class SuperArmor final : public OVNetworkEffect {
public:
    void OnBlocked();

private:
    void Begin() override { BuffOwner(); }
    bool OnHit(Agent& target) override;
};

class SpeedShield : public OVNetworkEffect {
public:
    virtual void StartBoostOnBadStatusBlock();

private:
    void Begin() override { BuffOwner(); }
    void End() override { ShowEndEffect(); }
};

// Bursts when an agent touches it, and when its buff ends: because it has blocked something, or because its
// time is over.
class SlimeShield final : public OVNetworkEffect {
    void Begin() override { BuffOwner(); }
    bool OnHit(Agent& target) override;
    void End() override;
};

}  // namespace Orvanta

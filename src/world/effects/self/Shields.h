#pragma once

#include "effects/OVNetworkEffect.h"

// What floats on a runner who is protected. They give him the buffs that do the protecting, which take them away when they
// end.

namespace Orvanta {

class Shield final : public OVNetworkEffect {
    void Begin() override { BuffOwner(); }
    void End() override;
};

// Also hits whoever it touches, again and again.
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

// Bursts when somebody touches it, when it has blocked something, and when its time is over.
class SlimeShield final : public OVNetworkEffect {
    void Begin() override { BuffOwner(); }
    bool OnHit(Agent& target) override;
    void End() override;
};

}  // namespace Orvanta

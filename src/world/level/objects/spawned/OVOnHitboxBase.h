#pragma once

#include "network/NetworkBehaviour.h"
#include "network/TickTimer.h"

namespace Orvanta {

class Agent;

// The base of objects that maps can't place. The authority spawns them during a race:
//
//     Runner().Spawn("templates/level/spawned/item_box", place);
//
// An object takes effect when an agent touches it, and then disappears for its respawnInterval. With an
// interval of 0, it stays visible but has no further effect until it is disabled and enabled again. The child
// "Model" is what players see.
class OVOnHitboxBase : public NetworkBehaviour {
public:
    Replicated<TickTimer> RespawnTimer{this, "RespawnTimer", &OVOnHitboxBase::OnRespawnTimerChanged};

    bool IsActivated() const { return RespawnTimer->ExpiredOrNotRunning(); }

protected:
    virtual bool OnHit(Agent& agent) = 0;  // on the authority; returns true if the object is used up
    virtual void OnDisappeared() {}        // on all peers
    void Disappear();
    void OnTriggerStay(Collider& other) override;

private:
    void OnEnabled() override;
    void Tick() override;
    void OnRespawnTimerChanged();

    float _respawnInterval = 3;  // seconds
    std::string _vanishEffect;
    int _vanishSound = -1;
    TEMPLATE_FIELDS(_respawnInterval, _vanishEffect, _vanishSound)
};

}  // namespace Orvanta

#pragma once

#include "network/NetworkBehaviour.h"
#include "network/TickTimer.h"

namespace Orvanta {

class Agent;

// A thing that no map places: the authority spawns it into a race, wherever and whenever it likes.
//
//     Runner().Spawn("templates/level/spawned/item_box", place);
//
// Whoever touches it has something of it, and it is gone for a while. One with a respawnInterval of 0 stays where it is, but
// only the first has something of it, until it is switched off and on again. Its look is on the child "Model".
class OVOnHitboxBase : public NetworkBehaviour {
public:
    Replicated<TickTimer> RespawnTimer{this, "RespawnTimer", &OVOnHitboxBase::OnRespawnTimerChanged};

    bool IsActivated() const { return RespawnTimer->ExpiredOrNotRunning(); }

protected:
    virtual bool OnHit(Agent& agent) = 0;  // on the authority; true if it goes
    virtual void OnGone() {}               // on all peers
    void Go();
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

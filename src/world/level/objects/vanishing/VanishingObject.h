#pragma once

#include "level/objects/PlatformObject.h"
#include "network/PlayerRef.h"
#include "tasks/Routine.h"

namespace Orvanta {

// A thing of a level that is gone for a while when somebody has taken or broken it. The authority says who gets it, and all
// peers see it go and come back:
//
//     class LifeOrb final : public VanishingObject, public IFromInteractionSave<UserLifeOrbSave> {
//         bool OnTouched(Agent& by) override { return by.RecoveryHp(20), true; }
//     };
//
// Its template has its look on the child "Model", which hides meanwhile.
class VanishingObject : public PlatformObject {
public:
    void Vanish(PlayerRef by);  // none: it broke by itself
    void Return();
    bool IsGone() const { return _isGone; }
    bool IsGoing() const;  // somebody has it, but one still sees it there
    // Also if it isn't due yet: as soon as any runner dies, or only with the next round.
    virtual bool ReturnsWithTheDead() const { return true; }

protected:
    // On the authority. True if it goes.
    virtual bool OnTouched(Agent& by) = 0;
    virtual void OnVanished(PlayerRef /*by*/) {}  // on all peers
    virtual void OnHidden(PlayerRef /*by*/) {}    // and when one doesn't see it any more
    virtual float RespawnInterval() const { return _respawnInterval; }

    void Leave(PlayerRef by);
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    void OnTriggerStay(Collider& other) override;

private:
    bool CanVanish() const;
    Routine Fade(PlayerRef by);
    void Hide(PlayerRef by);
    void ShowTaken(bool isTaken);

    float _respawnInterval = 3;  // seconds; 0: until the next round
    float _waitDuration = 0;     // seconds for which one still sees it
    std::string _vanishEffect;
    int _vanishSound = -1;
    TEMPLATE_FIELDS(_respawnInterval, _waitDuration, _vanishEffect, _vanishSound)

    int _number = 0;  // in its level
    bool _isGone = false;
};

}  // namespace Orvanta

#pragma once

#include "level/objects/PlatformObject.h"
#include "network/PlayerRef.h"
#include "tasks/Routine.h"

namespace Orvanta {

// The base of objects that disappear for a while when an agent takes or breaks them. The authority decides
// who gets the object, and all peers show how it disappears and returns:
//
//     class LifeOrb final : public VanishingObject, public IFromInteractionSave<UserLifeOrbSave> {
//         bool OnTouched(Agent& by) override { return by.RecoveryHp(20), true; }
//     };
//
// The child "Model" of its template is what players see; it is hidden while the object is gone.
class VanishingObject : public PlatformObject {
public:
    void Vanish(PlayerRef taker);  // on this peer; the taker is empty if an effect destroyed the object
    void Return();
    bool IsGone() const { return _isGone; }
    bool IsDisappearing() const;  // it is taken, but still visible
    // Whether the object returns as soon as any runner dies, even before its respawn interval is over.
    virtual bool ReturnsOnDeath() const { return true; }

protected:
    // Called on the authority when an agent touches the object. Returns true if the object must disappear.
    virtual bool OnTouched(Agent& by) = 0;
    virtual void OnVanished(PlayerRef /*taker*/) {}  // called on all peers when it is taken or destroyed
    virtual void OnHidden(PlayerRef /*taker*/) {}    // called when its model is hidden, after _waitDuration
    virtual float RespawnInterval() const { return _respawnInterval; }

    // Called on the authority. Removes the object on all peers, unless CanVanish() returns false.
    void VanishForAll(PlayerRef taker);
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    void OnTriggerStay(Collider& other) override;

private:
    bool CanVanish() const;
    Routine HideAfterDelay(PlayerRef taker);
    void Hide(PlayerRef taker);
    void ShowWhetherTaken();  // for models that stay visible for a while after the object is taken

    float _respawnInterval = 3;  // seconds; 0 for the rest of the round
    float _waitDuration = 0;     // seconds for which it stays visible after it is taken
    std::string _vanishEffect;
    int _vanishSound = -1;
    TEMPLATE_FIELDS(_respawnInterval, _waitDuration, _vanishEffect, _vanishSound)

    int _number = 0;  // identifies the object in its level on all peers
    bool _isGone = false;
};

}  // namespace Orvanta

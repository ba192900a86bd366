#pragma once

#include "core/GameInstance.h"
#include "network/NetworkBehaviour.h"
#include "network/TickTimer.h"

namespace Orvanta {

class OVHeroController;

// Whoever wears it in a crown chase scores, until another touches him, or a hard hit makes him lose it.
class OVCrown : public NetworkBehaviour {
public:
    static inline const PerGame<Ref<OVCrown>> Instance;  // a chase has one
    static bool IsWornBy(PlayerRef player);

    Replicated<PlayerRef> AttachedPlayerRef{
        this, "AttachedPlayerRef", &OVCrown::OnAttachTargetChanged};  // none while it is free

    virtual void OnCollisionWithCharacter(OVHeroController& hero);  // he may take it
    virtual void DropByHit();

private:
    void Spawned() override;
    void Tick() override;
    void Render() override;
    void OnTriggerStay(Collider& other) override;
    void OnAttachTargetChanged();

    OVHeroController* Wearer() const;
    void Score(PlayerRef player);
    void Fall();

    Vector3 _attachOffsetPos{0, 2};
    Vector3 _shownOffsetPos{0, 3.5f};  // above what floats over his head
    Vector2 _dropSpeed{5, 9};          // to a side, and up
    float _fallAcceleration = 25;
    float _groundCollisionDistance = 0.5f;
    TEMPLATE_FIELDS(
        _attachOffsetPos, _shownOffsetPos, _dropSpeed, _fallAcceleration, _groundCollisionDistance)

    Vector3 _start;  // where it lies first, and again if it is lost
    Vector3 _velocity;
    bool _isFalling = false;
    TickTimer _collisionTimer;  // until it can change hands again
    double _earned = 0;         // and not yet scored
};

}  // namespace Orvanta

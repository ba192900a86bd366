#pragma once

#include "core/GameInstance.h"
#include "network/NetworkBehaviour.h"
#include "network/TickTimer.h"

namespace Orvanta {

class OVHeroController;
struct CastHit;

// The crown of a crown chase. Its wearer scores points, until another runner takes the crown by touching the
// wearer, or a hard hit knocks it off.
class OVCrown : public NetworkBehaviour {
public:
    static inline PerGameInstance<Ref<OVCrown>> Instance;  // null while the match has no crown
    static bool IsWornBy(PlayerRef player);

    Replicated<PlayerRef> AttachedPlayerRef{
        this, "AttachedPlayerRef", &OVCrown::OnAttachTargetChanged};  // empty while the crown has no wearer

    virtual void OnCollisionWithCharacter(OVHeroController& hero);  // the hero may take the crown
    virtual void DropByHit();

private:
    void Spawned() override;
    void Tick() override;
    void Render() override;
    void OnTriggerStay(Collider& other) override;
    void OnAttachTargetChanged();

    OVHeroController* Wearer() const;
    void AddScore(PlayerRef player);
    void Drop();
    void Fall();
    CastHit FindObstacleInThisTick(Vector3 velocity) const;

    Vector3 _attachOffsetPos{0, 2};
    Vector3 _shownOffsetPos{0, 3.5f};  // higher, to leave room for the displays over the head
    Vector2 _dropSpeed{5, 9};          // sideways and upwards
    float _fallAcceleration = 25;
    float _groundCollisionDistance = 0.5f;
    TEMPLATE_FIELDS(
        _attachOffsetPos, _shownOffsetPos, _dropSpeed, _fallAcceleration, _groundCollisionDistance)

    Vector3 _startPosition;  // the crown also returns there after it has fallen out of the level
    Vector3 _velocity;
    bool _isFalling = false;
    TickTimer _collisionTimer;   // runs while no other runner can take the crown
    double _unscoredPoints = 0;  // less than a thousandth, after each tick
};

}  // namespace Orvanta

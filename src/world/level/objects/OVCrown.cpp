#include "level/objects/OVCrown.h"

#include <cmath>

#include "collision/Queries.h"
#include "core/Random.h"
#include "data/constants/GamePlayConsts.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/Metrics.h"
#include "interfaces/Sounds.h"
#include "match/hud/OffScreenIndicator.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "match/pools/ShowEffect.h"
#include "network/NetworkRunner.h"
#include "network/NetworkTransform.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

REGISTER_COMPONENT(OVCrown)

void OVCrown::Spawned() {
    _startPosition = Object().Position();
    *Instance = this;
}

bool OVCrown::IsWornBy(PlayerRef player) {
    const OVCrown* crown = Instance->Get();
    return crown && crown->IsSpawned() && crown->AttachedPlayerRef == player;
}

OVHeroController* OVCrown::Wearer() const {
    const PlayerRef player = AttachedPlayerRef;
    return player ? AgentManager::Get(player) : nullptr;
}

// ---------------------------------------------------------------------------------- who wears the crown

void OVCrown::OnTriggerStay(Collider& other) {
    auto* hero = other.Object().Get<OVHeroController>();
    if (hero && IsSpawned() && !AttachedPlayerRef.Get()) OnCollisionWithCharacter(*hero);
}

void OVCrown::OnCollisionWithCharacter(OVHeroController& hero) {
    const bool mayTake = hero.IsActivated() && hero.State != NetState::Groggy;
    if (!HasStateAuthority() || !_collisionTimer.ExpiredOrNotRunning() || !mayTake) return;
    _collisionTimer = TickTimer::FromSeconds(DataManager::GamePlay->CrownchaserCrownCollisionTime);
    if (OVHeroController* previousWearer = Wearer()) previousWearer->SetCrown(nullptr);
    AttachedPlayerRef = hero.GetPlayerRef();
    hero.SetCrown(this);
}

void OVCrown::DropByHit() {
    if (HasStateAuthority()) Drop();
}

void OVCrown::Drop() {
    if (OVHeroController* wearer = Wearer()) wearer->SetCrown(nullptr);
    AttachedPlayerRef = PlayerRef();
    const float direction = RulesRandom().Chance(0.5f) ? 1.f : -1.f;
    _velocity = {_dropSpeed.x * direction, _dropSpeed.y};
    _isFalling = true;
}

void OVCrown::OnAttachTargetChanged() {
    constexpr Color gold{1, 0.84f, 0, 1};
    constexpr float textDuration = 1;  // seconds
    const bool isWorn = bool(AttachedPlayerRef.Get());
    if (auto* marker = Object().Get<OffScreenIndicator>())
        marker->SetEnabled(!isWorn);  // the wearer's own indicator shows the crown
    const Vector3 position = Object().Position();
    WorldEffectTextUIEvent::Trigger(WorldEffectTextUIEvent::E::Show, position,
        LocalizationManager::Get(isWorn ? "crown_get" : "crown_lost"), gold, textDuration);
    Sounds->Play(
        isWorn ? SoundName::CrownTaken : SoundName::CrownLost, position, SameClipPlayType::StopAndPlay);
    if (isWorn) ShowEffect("VP_vfx_crownAcquisition", position);
}

// ---------------------------------------------------------------------------------- score and movement

void OVCrown::Tick() {
    if (!HasStateAuthority()) return;
    const OVHeroController* wearer = Wearer();
    const bool hasLostWearer = !wearer && AttachedPlayerRef.Get();  // the wearer has died or left
    // At the end of a match, all runners are removed, but the last wearer doesn't lose the crown.
    const bool isMatchOver = IsDecided(OV::CurrentPhase());
    if (wearer) {
        Object().SetPosition(wearer->Object().Position() + _attachOffsetPos);
        AddScore(wearer->GetPlayerRef());
    } else if (hasLostWearer && !isMatchOver) {
        Drop();
    } else if (_isFalling) {
        Fall();
    }
}

// Scores are replicated in thousandths of a point. So this function adds only whole thousandths, and keeps
// the rest for the next tick. Otherwise, the rounding errors would add up.
void OVCrown::AddScore(PlayerRef player) {
    Participant* participant = PlayerManager::Get(player);
    if (!participant || OV::CurrentPhase() != GamePhase::Running) return;
    _unscoredPoints += double(DataManager::GamePlay->CrownchaserCrownScore) / NetworkRunner::TicksPerSecond;
    const double wholeThousandths = std::floor(_unscoredPoints * 1000) / 1000;
    participant->Score += float(wholeThousandths);
    _unscoredPoints -= wholeThousandths;
    Metrics->AddTime(player, "holding_crown", NetworkRunner::TickSeconds);
}

// Returns the ground that the crown touches or would reach in this tick. If the ray didn't include the length
// of the movement, a fast crown could pass through the ground.
CastHit OVCrown::FindObstacleInThisTick(Vector3 velocity) const {
    const float movement = velocity.Length() * Runner().DeltaTime();
    return Raycast(Object().Position(), velocity, _groundCollisionDistance + movement, "Ground");
}

void OVCrown::Fall() {
    constexpr float maxFall = 60;  // cells below the crown's start
    const float seconds = Runner().DeltaTime();
    const Vector3 horizontalVelocity{_velocity.x, 0}, verticalVelocity{0, _velocity.y};
    const bool hitsWall = bool(FindObstacleInThisTick(horizontalVelocity));
    if (hitsWall) _velocity.x = -_velocity.x;
    const bool movesDown = _velocity.y < 0;
    const CastHit ground = movesDown ? FindObstacleInThisTick(verticalVelocity) : CastHit();
    if (ground) {
        Object().SetPosition(ground.Point + Vector3::Up() * _groundCollisionDistance);
        _isFalling = false;
    } else {
        _velocity.y -= _fallAcceleration * seconds;
        Object().Translate(_velocity * seconds);
    }
    const bool hasLeftLevel = Object().Position().y <= _startPosition.y - maxFall;
    if (hasLeftLevel) {
        Object().Get<NetworkTransform>()->Teleport(_startPosition);
        _isFalling = false;
    }
}

// Draws the crown above the place where the wearer is drawn. This place is interpolated, so it differs a
// little from the position in the simulation, which Tick uses.
void OVCrown::Render() {
    const auto* transform = Object().Get<NetworkTransform>();
    const OVHeroController* wearer = Wearer();
    GameObject* drawnCrown = transform ? transform->DrawnObject() : nullptr;
    const GameObject* drawnWearer = wearer ? wearer->NetworkCC().DrawnObject() : nullptr;
    if (drawnCrown && drawnWearer) drawnCrown->SetPosition(drawnWearer->Position() + _shownOffsetPos);
}

}  // namespace Orvanta

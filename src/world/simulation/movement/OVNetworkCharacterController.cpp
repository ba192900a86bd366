#include "simulation/movement/OVNetworkCharacterController.h"

#include <algorithm>

#include "collision/CapsuleMover.h"
#include "data/constants/MovementConsts.h"
#include "interfaces/Sounds.h"
#include "match/players/AgentManager.h"
#include "match/pools/ShowEffect.h"
#include "match/records/GamePlayDataManager.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(OVNetworkCharacterController)

using BoostController::KindType;

void OVNetworkCharacterController::OnCreated() {
    _controller = Object().Get<CapsuleMover>();
    _agent = Object().GetInChildren<Agent>(Inactive::Include);
    _heroController = Object().GetInChildren<OVHeroController>(Inactive::Include);
}

void OVNetworkCharacterController::Spawned() {
    NetworkTransform::Spawned();
    StartListening();
    Reset();
}

void OVNetworkCharacterController::Despawned() {
    StopListening();
    if (_heroController) RecordDistance();
    Fields.MoveDistance = 0;
}

// Records for the missions how far the runner has moved.
void OVNetworkCharacterController::RecordDistance() const {
    const MissionRecord record{.MeasureType = MissionMeasureType::Distance,
        .MeasureValue = int(Fields.MoveDistance),
        .Properties = {{MissionPropertyType::Hero, _heroController->DataID}}};
    GamePlayDataManager::Instance().UpdateGamePlayData(
        _heroController->GetPlayerRef(), MissionType::TotalMoveDistance, record);
}

void OVNetworkCharacterController::OnEvent(const GamePhaseChangedEvent& event) {
    // A landing before the start gives no boost.
    if (event.Phase == GamePhase::Running) Fields.HasJustLandedOnSlope = false;
}

// Stops the agent and ends its boosts. A runner also loses its item and its visual effects.
void OVNetworkCharacterController::Reset() {
    Velocity = {};
    InputDirection = {};
    IsForcedMovement = false;
    IsRamp = false;
    Fields.LimitedBy = MaxSpeedType::Ground;

    JumpedCount = 0;
    JumpTimer = {};
    NpcJump = false;
    Fields.JumpGraceTimer = {};
    Fields.DoubleJumpTimer = {};

    IsStartInstantBoost = false;
    InstantBoostTimer = {};
    Fields.BuffBoostTimer = {};
    Fields.FeverBonus = {};
    AssistedRank = 0;
    Fields.RankBonus = {};
    BoostEffectParam.Clear();
    _lastBoostSoundTick = 0;

    if (!_heroController) return;
    _heroController->ItemSlots.Clear();
    _heroController->EndVisualEffects();
}

// -------------------------------------------------------------------------------- jumps and boosts

// Prepares a jump, which the next step starts. Returns false if the runner has no jump left until the next
// landing, or if the last jump was too recent.
bool OVNetworkCharacterController::BeginJump() {
    if (IsGrounded || _agent->MovementState == MovementStates::WallSliding) JumpedCount = 0;
    if (JumpedCount >= JumpMaxCount) return false;
    if (JumpedCount == 0)
        Fields.DoubleJumpTimer = TickTimer::FromSeconds(DoubleJumpDelay);
    else if (JumpedCount == 1 && !Fields.DoubleJumpTimer.ExpiredOrNotRunning())
        return false;
    JumpTimer = {};
    return true;
}

void OVNetworkCharacterController::ForceJump() {
    _agent->MovementState = MovementStates::Jumping;
    IsGrounded = false;
    JumpedCount = 1;
    JumpDirection = TakeOffDirection(Velocity->x);
    // If JumpTimer weren't set, the next step would start another jump. A timer that expires at once prevents
    // that.
    if (!JumpTimer->Running()) JumpTimer = TickTimer::FromSeconds(0);
}

// Slows the runner down. The endurance says how many percent of the velocity remain.
void OVNetworkCharacterController::Stumble() {
    Velocity = Velocity.Get() * (std::clamp(Endurance, 0.f, 99.f) / 100);
}

void OVNetworkCharacterController::BuffBoost() {
    Fields.BuffBonus = {.MaxSpeed = BuffBoostAdditionalMaxSpeed,
        .GroundMaxSpeed = BuffBoostAdditionalGroundMaxSpeed,
        .AirMaxSpeed = BuffBoostAdditionalAirMaxSpeed,
        .GroundAccel = BuffBoostGroundAccel,
        .AirAccel = BuffBoostAirAccel};
    Fields.BuffBoostTimer = TickTimer::FromSeconds(BuffBoostDuration);
}

void OVNetworkCharacterController::InstantBoost(Vector2 direction) {
    IsStartInstantBoost = true;
    BoostDirection = direction;
    InstantBoostTimer = TickTimer::FromSeconds(InstantBoostDuration);
}

void OVNetworkCharacterController::FeverTimeBoostOn() {
    Fields.FeverBonus = {.GroundMaxSpeed = FeverTimeGroundMaxAdditionalSpeed,
        .AirMaxSpeed = FeverTimeAirMaxAdditionalSpeed,
        .SlopeMaxSpeed = FeverTimeSlopeAdditionalSpeed};
}

// Ends the boosts whose time is over, and updates the bonus of a runner who is far behind.
void OVNetworkCharacterController::UpdateNetwork() {
    if (Fields.BuffBoostTimer.ExpiredOrNotRunning()) Fields.BuffBonus = {};
    if (InstantBoostTimer->ExpiredOrNotRunning()) IsStartInstantBoost = false;
    BoostByRank();
}

// Raises the speed limits of a runner if the next runner ahead is far away.
void OVNetworkCharacterController::BoostByRank() {
    if (HasStateAuthority()) AssistedRank = FindAssistedRank();
    const RankBasedConstData* bonus = DataManager::GetRankBasedConst(AssistedRank);
    Fields.RankBonus = {};
    if (!bonus) return;
    Fields.RankBonus.GroundMaxSpeed = bonus->RankAdditionalGroundMaxSpeed;
    Fields.RankBonus.AirMaxSpeed = bonus->RankAdditionalAirMaxSpeed;
    Fields.RankBonus.SlopeMaxSpeed = bonus->RankAdditionalSlopeMaxSpeed;
}

// Returns the runner's rank if the runner gets the bonus for this rank, because the next runner ahead is far
// away. Otherwise returns 0.
int OVNetworkCharacterController::FindAssistedRank() const {
    const int rank = _heroController ? _heroController->Rank : 0;
    const bool isUnrankedOrLeader = rank <= 1;
    if (isUnrankedOrLeader) return 0;
    const RankBasedConstData* bonus = DataManager::GetRankBasedConst(rank);
    if (!bonus) return 0;
    const OVHeroController* runnerAhead = AgentManager::GetAgentFromRank(rank - 1);
    if (!runnerAhead) return AssistedRank;  // without a runner to compare with, nothing changes
    const float distance = std::abs(Object().Position().x - runnerAhead->Object().Position().x);
    return distance < bonus->LimitDistance ? 0 : rank;
}

float OVNetworkCharacterController::CurGroundMaxSpeed() const {
    return GroundMaxSpeed + Fields.BuffBonus.GroundMaxSpeed + Fields.FeverBonus.GroundMaxSpeed +
           Fields.RankBonus.GroundMaxSpeed;
}

float OVNetworkCharacterController::CurAirMaxSpeed() const {
    return AirMaxSpeed + Fields.BuffBonus.AirMaxSpeed + Fields.FeverBonus.AirMaxSpeed +
           Fields.RankBonus.AirMaxSpeed;
}

float OVNetworkCharacterController::CurSlopeMaxSpeed() const {
    return SlopeMaxSpeed + Fields.FeverBonus.SlopeMaxSpeed + Fields.RankBonus.SlopeMaxSpeed;
}

// ------------------------------------------------------------------------------ effects and sounds

void OVNetworkCharacterController::OnGroundedChanged() {
    _agent->SetBool("Grounded", IsGrounded);
}

void OVNetworkCharacterController::OnRampChanged() {
    _agent->SetBool("Ramp", IsRamp);
}

void OVNetworkCharacterController::OnVelocityChanged() {
    _agent->SetBool("TrailEffect", Velocity->Length() >= FastMotionSpeed(TrailRatio));
    if (VelocityChangedCallback) VelocityChangedCallback(Velocity);
}

void OVNetworkCharacterController::ShowSlopeEffects() {
    const int tick = Runner().Tick();
    if (tick == _lastSlopeEffectTick) return;
    _lastSlopeEffectTick = tick;
    if (IsRamp)
        Sounds->Play(
            HasInputAuthority() ? SoundName::Ramp : SoundName::OthersRamp, Object(), SameClipPlayType::Skip);
    if (BoostTrigger::SlopeCondition(*_agent))
        ShowEffect("VP_vfx_movedust_06_sliding", _agent->EffectTransform().Position());
}

// Adds the effect to the replicated list, unless the list is full. Each peer shows the new entries in
// OnBoostEffect.
void OVNetworkCharacterController::ShowBoost(KindType kind, Vector3 angle) {
    if (BoostEffectParam.Size() == BoostEffectParam.Capacity()) return;
    BoostEffectParam.Add({.Kind = kind, .Angle = angle});
    ClearBoostEffectsLater();
}

// Plays the sound of a small boost on this peer. On the authority, also changes SmallBoostTick, which makes
// the other peers play the sound.
void OVNetworkCharacterController::PlaySmallBoostSound() {
    _lastBoostSoundTick = Runner().Tick();
    Sounds->Play(SoundName::BoostPad, Object(), SameClipPlayType::Skip);
    if (HasStateAuthority()) SmallBoostTick = _lastBoostSoundTick;
}

// Called on all peers when the authority has started a small boost. Plays the sound, unless this peer has
// done so already.
void OVNetworkCharacterController::OnSmallBoost() {
    const bool hasPlayedSound = SmallBoostTick <= _lastBoostSoundTick;
    if (!hasPlayedSound) PlaySmallBoostSound();
}

Routine OVNetworkCharacterController::ClearBoostEffectsLater() {
    constexpr double seconds = 1;
    co_await Delay(seconds);
    if (IsSpawned()) BoostEffectParam.Clear();
}

// Returns true if the effect is turned into the direction of the boost. ShowInstantBoost has then set two of
// its angles to 90.
static bool IsTurned(const BoostController::EffectParam& boost) {
    return boost.Angle != Vector3{};
}

// Returns the name of a boost's visual effect. Empty if the boost has none. An instant boost shows two
// effects: one that is turned into the direction of the boost, and one that isn't.
static std::string_view EffectNameOf(const BoostController::EffectParam& boost) {
    switch (boost.Kind) {
        case KindType::Instant:
            return IsTurned(boost) ? "VP_vfx_Timing_boost_b" : "VP_vfx_Timing_boost_buff";
        case KindType::Buff:
            return "VP_vfx_buffboost";
        default:
            return "";
    }
}

// Called on all peers when BoostEffectParam has changed. Shows the entries that are new.
void OVNetworkCharacterController::OnBoostEffect() {
    const size_t firstNewIndex = _shownBoostCount;
    _shownBoostCount = BoostEffectParam.Size();
    for (size_t i = firstNewIndex; i < BoostEffectParam.Size(); ++i) ShowBoostEffect(BoostEffectParam[i]);
}

void OVNetworkCharacterController::ShowBoostEffect(const BoostController::EffectParam& boost) {
    if (boost.Kind == KindType::Counter && _heroController) _heroController->ShowParryCounter();
    // On peers that compute the runner's movement, StartBoost has already played the sound.
    const bool computesMovement = HasStateAuthority() || HasInputAuthority();
    if (boost.Kind == KindType::Instant && !computesMovement)
        Sounds->Play(SoundName::Boost, Object(), SameClipPlayType::StopAndPlay);
    GameObject* effect = ShowEffect(EffectNameOf(boost), Object().Position());
    if (effect && IsTurned(boost)) effect->SetRotation(Quaternion::FromEuler(boost.Angle));
}

}  // namespace Orvanta

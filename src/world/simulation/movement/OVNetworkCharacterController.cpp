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

void OVNetworkCharacterController::RecordDistance() const {
    using Records = GamePlayDataManager;
    Records::Instance().UpdateGamePlayData(_heroController->GetPlayerRef(), MissionType::TotalMoveDistance,
        {MissionMeasureType::Distance, int(Fields.MoveDistance),
            {{MissionPropertyType::Hero, _heroController->DataID}}});
}

void OVNetworkCharacterController::OnEvent(const GamePhaseChangedEvent& event) {
    if (event.Phase == GamePhase::Running) Fields.BeforeGroundState = MovementStates::Running;
}

void OVNetworkCharacterController::Reset() {
    Velocity = {};
    IsForcedMovement = false;
    JumpedCount = 0;
    JumpTimer = {};
    InputDirection = {};
    IsStartInstantBoost = false;
    InstantBoostTimer = {};
    IsRamp = false;
    NpcJump = false;
    BoostEffectParam.Clear();
    _heardBoostTick = 0;
    Fields.LimitedBy = MaxSpeedType::Ground;
    Fields.BuffBoostTimer = Fields.GroundDelayTimer = Fields.DoubleJumpTimer = {};
    HelpedAsRank = 0;
    Fields.Rank = Fields.Fever = {};
    if (!_heroController) return;
    _heroController->ItemSlots.Clear();
    _heroController->ResetLooks();
}

// -------------------------------------------------------------------------------- jumps and boosts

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
    JumpDirection = RunDirection(Velocity->x);
    // Without a timer, the next step would start another jump.
    if (!JumpTimer->Running()) JumpTimer = TickTimer::FromSeconds(0);
}

void OVNetworkCharacterController::Stumble() {
    Velocity = Velocity.Get() * (std::clamp(Endurance, 0.f, 99.f) / 100);
}

void OVNetworkCharacterController::BuffBoost() {
    Fields.Buff = {.MaxSpeed = BuffBoostAdditionalMaxSpeed,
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
    Fields.Fever = {.GroundMaxSpeed = FeverTimeGroundMaxAdditionalSpeed,
        .AirMaxSpeed = FeverTimeAirMaxAdditionalSpeed,
        .SlopeMaxSpeed = FeverTimeSlopeAdditionalSpeed};
}

void OVNetworkCharacterController::UpdateNetwork() {
    if (Fields.BuffBoostTimer.ExpiredOrNotRunning()) Fields.Buff = {};
    if (InstantBoostTimer->ExpiredOrNotRunning()) IsStartInstantBoost = false;
    BoostByRank();
}

// Raises the speed limits of a runner who is far behind the next one.
void OVNetworkCharacterController::BoostByRank() {
    if (HasStateAuthority()) HelpedAsRank = RankToHelp();
    const RankBasedConstData* help = DataManager::GetRankBasedConst(HelpedAsRank);
    Fields.Rank = {};
    if (!help) return;
    Fields.Rank.GroundMaxSpeed = help->RankAdditionalGroundMaxSpeed;
    Fields.Rank.AirMaxSpeed = help->RankAdditionalAirMaxSpeed;
    Fields.Rank.SlopeMaxSpeed = help->RankAdditionalSlopeMaxSpeed;
}

int OVNetworkCharacterController::RankToHelp() const {
    const int rank = _heroController ? _heroController->Rank : 0;
    const RankBasedConstData* help = rank < 2 ? nullptr : DataManager::GetRankBasedConst(rank);
    if (!help) return 0;
    const OVHeroController* ahead = AgentManager::GetAgentFromRank(rank - 1);
    if (!ahead) return HelpedAsRank;
    const float way = std::abs(Object().Position().x - ahead->Object().Position().x);
    return way < help->LimitDistance ? 0 : rank;
}

float OVNetworkCharacterController::CurGroundMaxSpeed() const {
    return GroundMaxSpeed + Fields.Buff.GroundMaxSpeed + Fields.Fever.GroundMaxSpeed +
           Fields.Rank.GroundMaxSpeed;
}

float OVNetworkCharacterController::CurAirMaxSpeed() const {
    return AirMaxSpeed + Fields.Buff.AirMaxSpeed + Fields.Fever.AirMaxSpeed + Fields.Rank.AirMaxSpeed;
}

float OVNetworkCharacterController::CurSlopeMaxSpeed() const {
    return SlopeMaxSpeed + Fields.Fever.SlopeMaxSpeed + Fields.Rank.SlopeMaxSpeed;
}

// ------------------------------------------------------------------------------ effects and sounds

void OVNetworkCharacterController::OnGroundedChanged() {
    _agent->SetBool("Grounded", IsGrounded);
}

void OVNetworkCharacterController::OnRampChanged() {
    _agent->SetBool("Ramp", IsRamp);
}

void OVNetworkCharacterController::OnVelocityChanged() {
    _agent->SetBool("TrailEffect", Velocity->Length() >= FastMotion(TrailRatio));
    if (VelocityChangedCallback) VelocityChangedCallback(Velocity);
}

void OVNetworkCharacterController::ShowStep() {
    const int now = Runner().Tick();
    if (std::exchange(_shownTick, now) == now) return;
    if (IsRamp)
        Sounds->Play(
            HasInputAuthority() ? SoundName::Ramp : SoundName::OthersRamp, Object(), SameClipPlayType::Skip);
    if (BoostTrigger::SlopeCondition(*_agent))
        ShowEffect("VP_vfx_movedust_06_sliding", _agent->EffectTransform().Position());
}

void OVNetworkCharacterController::ShowBoost(KindType kind, Vector3 angle) {
    constexpr size_t most = 6;
    if (BoostEffectParam.Size() == most) return;
    BoostEffectParam.Add({kind, angle});
    ClearBoostEffects();
}

void OVNetworkCharacterController::HearSmallBoost() {
    _heardBoostTick = Runner().Tick();
    Sounds->Play(SoundName::BoostPad, Object(), SameClipPlayType::Skip);
    if (HasStateAuthority()) SmallBoostTick = _heardBoostTick;
}

void OVNetworkCharacterController::OnSmallBoost() {
    if (SmallBoostTick > _heardBoostTick) HearSmallBoost();  // this peer may have played the sound already
}

Routine OVNetworkCharacterController::ClearBoostEffects() {
    co_await Delay(1);
    if (IsSpawned()) BoostEffectParam.Clear();
}

void OVNetworkCharacterController::OnBoostEffect() {
    const auto name = [](const BoostController::EffectParam& shown) {
        switch (shown.Kind) {
            case KindType::Instant:
                return shown.Angle == Vector3{} ? "VP_vfx_Timing_boost_buff" : "VP_vfx_Timing_boost_b";
            case KindType::Buff:
                return "VP_vfx_buffboost";
            default:
                return "";
        }
    };
    // Where the runner's movement is computed, StartBoost has already played the sound.
    const bool isMovedHere = HasStateAuthority() || HasInputAuthority();
    const size_t seen = std::exchange(_boostsSeen, BoostEffectParam.Size());
    for (size_t i = seen; i < BoostEffectParam.Size(); ++i) {
        const BoostController::EffectParam shown = BoostEffectParam[i];
        if (shown.Kind == KindType::Counter && _heroController) _heroController->ShowParry(true);
        if (shown.Kind == KindType::Instant && !isMovedHere)
            Sounds->Play(SoundName::Boost, Object(), SameClipPlayType::StopAndPlay);
        GameObject* effect = ShowEffect(name(shown), Object().Position());
        if (effect && shown.Angle != Vector3{}) effect->SetRotation(Quaternion::FromEuler(shown.Angle));
    }
}

}  // namespace Orvanta

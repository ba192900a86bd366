#include "agents/bots/BotController.h"

#include <cmath>

#include "agents/bots/Bot.h"
#include "agents/bots/BotTriggerData.h"
#include "collision/Collider.h"
#include "collision/Queries.h"
#include "core/Random.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "network/TickTimer.h"
#include "objects/GameObject.h"
#include "objects/Scenes.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {

REGISTER_COMPONENT(BotController)

void BotController::OnCreated() {
    _agent = Object().Get<OVHeroController>();
}

void BotController::Spawned() {
    const Participant* player = PlayerManager::Get(_agent->GetPlayerRef());
    const Bot* bot = dynamic_cast<const Bot*>(player);
    _isPlaying = bot ? HasStateAuthority() : *Autoplay && HasInputAuthority();
    if (!_isPlaying) return;
    _accuracy = bot ? bot->Accuracy : 1;
    _difficulty = bot ? bot->Difficulty : BotDifficultyType::All;
    _missesJumps = bot && bot->ButtonSkipChance > 0.001f;
    if (bot) TakeOver(bot->OverrideStats);
    _isGuided = !LoadedScenes().GetAll<BotTriggerData>().empty();
    _frameworkInput = {};
    _isClimbing = false;
    _frameworkInput.MoveDirection = {Object().Forward().x < 0 ? -1.f : 1.f, 0};
    _nextSkillTick = _nextHopTick = 0;
    StartListening();
}

void BotController::TakeOver(const std::map<StatType, float>& stats) const {
    for (const auto& [stat, value] : stats) _agent->Stats().SetValue(stat, value);
    if (!stats.empty()) _agent->UpdateStats();
}

void BotController::Despawned() {
    StopListening();
    _isPlaying = false;
    _plans.clear();
    _triggerEndTimeCache.clear();
}

bool BotController::MayPlay() const {
    return _isPlaying && Enabled() && _agent->IsSpawned() && _agent->State == NetState::Active;
}

// ----------------------------------------------------------------------------------------------------- plans

void BotController::OnTriggerStay(Collider& other) {
    if (!MayPlay()) return;
    const BotTriggerData* trigger = other.Object().Get<BotTriggerData>();
    if (!trigger) return;
    const int now = Runner().Tick();
    int& ignoredUntil = _triggerEndTimeCache[&other];
    if (now < ignoredUntil) return;

    const bool isForIt = trigger->BotDifficultyType == BotDifficultyType::All ||
                         _difficulty == BotDifficultyType::All || trigger->BotDifficultyType == _difficulty;
    if (!isForIt) return;
    ignoredUntil = now + int(trigger->Cooldown * NetworkRunner::TicksPerSecond);
    const std::string& tag = other.Object().Tag();
    const bool isJump = tag == "BotTriggerJump";
    if (!Obeys(*trigger, isJump)) return;
    const float late = RulesRandom().Unit() * trigger->DelayRandomSize * (1 - _accuracy) * 10;
    _plans.push_back({AfterSeconds(trigger->Delay + late), isJump ? &GameplayInput::Jump : nullptr,
        tag == "BotTriggerLeft" ? -1.f : 1.f});
}

bool BotController::Obeys(const BotTriggerData& trigger, bool isJump) const {
    if (isJump && _missesJumps && !RulesRandom().Chance(0.3f)) return false;
    return RulesRandom().Chance(trigger.Probability);
}

void BotController::OnEvent(const ItemManagerEvent& event) {
    if (event.EventType == ItemManagerEvent::E::Ready && event.PlayerRef == _agent->GetPlayerRef())
        _plans.push_back({AfterSeconds(3 + 10 * RulesRandom().Unit()), &GameplayInput::UseItem, 0});
}

// ----------------------------------------------------------------------------------------------------- input

bool BotController::OnInput(GameplayInput& input) {
    const int now = Runner().Tick();
    if (!MayPlay() || !_agent->Controllable) {
        _placeSince = now;
        return false;
    }
    UseSkillAtRandom(now);
    HopAtRandom(now);
    JumpOverGaps(now);
    GetOn(now);
    std::erase_if(_plans, [&](const Plan& plan) {
        if (plan.Tick > now) return false;
        if (plan.Button)
            _frameworkInput.*plan.Button = now;
        else
            TurnTo(plan.Direction, now);
        return true;
    });
    const Vector2 direction = Climb(now);
    input = _frameworkInput;
    input.MoveDirection = direction;
    return true;
}

void BotController::TurnTo(float direction, int tick) {
    // The runner needs a moment to turn around. That doesn't count as being stuck.
    if (direction != _frameworkInput.MoveDirection.x) _placeSince = tick;
    _frameworkInput.MoveDirection = {direction, 0};
}

void BotController::UseSkillAtRandom(int tick) {
    if (tick <= _nextSkillTick) return;
    _nextSkillTick = AfterSeconds(float(RulesRandom().Int(1, 6)));
    if (RulesRandom().Chance(0.3f)) _frameworkInput.UseSkill = tick;
}

// A hop costs no time on flat ground. But a runner in the air can't jump where a bot trigger requires it, so
// good bots hop less often.
static float SecondsUntilHop(BotDifficultyType difficulty) {
    const float shortest = difficulty == BotDifficultyType::Easy ? 2.f : 4.f;
    const bool isGood = difficulty == BotDifficultyType::Hard || difficulty == BotDifficultyType::All;
    return (isGood ? 8.f : shortest) * RulesRandom().Float(1, 3.5f);
}

void BotController::HopAtRandom(int tick) {
    if (tick <= _nextHopTick) return;
    const bool isFirst = _nextHopTick == 0;
    _nextHopTick = AfterSeconds(SecondsUntilHop(_difficulty));
    if (!isFirst && _agent->NetworkCC().IsGrounded) _frameworkInput.Jump = tick;
}

// Bots that miss jumps may notice a gap too late.
void BotController::JumpOverGaps(int tick) {
    constexpr float deepest = 3;  // cells; bots don't jump over shallower gaps
    if (_isGuided || !_agent->NetworkCC().IsGrounded) return;
    const Vector3 ahead{_frameworkInput.MoveDirection.x * 0.5f, 0.1f};
    if (Raycast(Object().Position() + ahead, {0, -1}, deepest, "Ground")) return;
    if (!_missesJumps || RulesRandom().Chance(0.5f)) _frameworkInput.Jump = tick;
}

void BotController::GetOn(int tick) {
    const float here = Object().Position().x;
    if (std::abs(here - _place) > 1) {
        _place = here;
        _placeSince = tick;
        _triesToGetOn = 0;
        return;
    }
    const OVNetworkCharacterController& mover = _agent->NetworkCC();
    // True while the runner holds on to the wall. A runner that slips down reaches the ground soon.
    const bool isOnWall = _agent->MovementState == MovementStates::WallSliding && mover.Velocity->y >= 0;
    const int patience = _missesJumps ? 90 : 30;  // ticks until the runner counts as stuck
    const bool isFalling = !mover.IsGrounded && !isOnWall && _triesToGetOn == 0;
    if (isFalling || tick - _placeSince < patience * (_triesToGetOn + 1)) return;
    _frameworkInput.Jump = tick;
    if (isOnWall) _isClimbing = true;
    if (++_triesToGetOn % 6 == 0) _frameworkInput.MoveDirection.x *= -1;
}

// Returns the direction of the input. While climbing, the runner jumps from wall to wall, or away from a
// single one. On the ground, it continues in its old direction.
Vector2 BotController::Climb(int tick) {
    const OVNetworkCharacterController& mover = _agent->NetworkCC();
    if (mover.IsGrounded) _isClimbing = false;
    if (!_isClimbing) return _frameworkInput.MoveDirection;
    if (_agent->MovementState == MovementStates::WallSliding && mover.Velocity->y <= 0)
        _frameworkInput.Jump = tick;
    return {-mover.WallDirection->x, 0};
}

}  // namespace Orvanta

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
    const bool isAutoplayed = !bot && *Autoplay && HasInputAuthority();
    _isPlaying = isAutoplayed || (bot && HasStateAuthority());
    if (!_isPlaying) return;
    _accuracy = bot ? bot->Accuracy : 1;
    constexpr BotDifficultyType reactsToAllTriggers = BotDifficultyType::All;
    _difficulty = bot ? bot->Difficulty : reactsToAllTriggers;
    constexpr float nearlyZero = 0.001f;
    _missesJumps = bot && bot->ButtonSkipChance > nearlyZero;  // how high the chance is doesn't matter
    if (bot) ApplyStats(bot->OverrideStats);
    _hasBotTriggers = !LoadedScenes().GetAll<BotTriggerData>().empty();
    _isClimbing = false;
    _botInput = {};
    _botInput.MoveDirection = {Object().Forward().x < 0 ? -1.f : 1.f, 0};
    _nextSkillTick = _nextHopTick = 0;
    StartListening();  // to ItemManagerEvent
}

void BotController::ApplyStats(const std::map<StatType, float>& stats) const {
    for (const auto& [stat, value] : stats) _agent->Stats().SetValue(stat, value);
    if (!stats.empty()) _agent->UpdateStats();
}

void BotController::Despawned() {
    StopListening();
    _isPlaying = false;
    _plannedActions.clear();
    _triggerIgnoredUntil.clear();
}

bool BotController::CanPlay() const {
    return _isPlaying && Enabled() && _agent->IsSpawned() && _agent->State == NetState::Active;
}

// ----------------------------------------------------------------------------------------------------- plans

// Called in each tick while the bot is in a trigger. Plans the jump or the turn that a bot trigger requires.
void BotController::OnTriggerStay(Collider& other) {
    if (!CanPlay()) return;
    const BotTriggerData* trigger = other.Object().Get<BotTriggerData>();
    if (!trigger) return;
    const int tick = Runner().Tick();
    int& ignoredUntilTick = _triggerIgnoredUntil[&other];
    if (tick < ignoredUntilTick || !IsForThisDifficulty(*trigger)) return;
    // Ignore the trigger for a while, even if the bot doesn't react to it below. Otherwise the bot would
    // decide again in the next tick.
    ignoredUntilTick = tick + int(trigger->Cooldown * NetworkRunner::TicksPerSecond);

    const std::string& tag = other.Object().Tag();
    const bool isJump = tag == "BotTriggerJump";
    if (isJump && MissesThisJump()) return;
    if (!RulesRandom().Chance(trigger->Probability)) return;
    constexpr float delayFactor = 10;  // for a bot with an accuracy of 0
    const float randomDelay = RulesRandom().Unit() * trigger->DelayRandomSize * (1 - _accuracy) * delayFactor;
    PlannedAction action{.Tick = AfterSeconds(trigger->Delay + randomDelay)};
    if (isJump)
        action.Button = &GameplayInput::Jump;
    else
        action.Direction = tag == "BotTriggerLeft" ? -1.f : 1.f;
    _plannedActions.push_back(action);
}

bool BotController::IsForThisDifficulty(const BotTriggerData& trigger) const {
    return trigger.BotDifficultyType == BotDifficultyType::All || _difficulty == BotDifficultyType::All ||
           trigger.BotDifficultyType == _difficulty;
}

// Bots that miss most jumps decide at random for each one.
bool BotController::MissesThisJump() const {
    constexpr float chanceToJump = 0.3f;
    return _missesJumps && !RulesRandom().Chance(chanceToJump);
}

// When an item of the runner has become ready, plans to use it after a random delay.
void BotController::OnEvent(const ItemManagerEvent& event) {
    constexpr float minDelay = 3, randomDelay = 10;  // seconds until the bot uses the item
    if (event.EventType == ItemManagerEvent::E::Ready && event.PlayerRef == _agent->GetPlayerRef())
        _plannedActions.push_back({.Tick = AfterSeconds(minDelay + randomDelay * RulesRandom().Unit()),
            .Button = &GameplayInput::UseItem});
}

// ----------------------------------------------------------------------------------------------------- input

bool BotController::OnInput(GameplayInput& input) {
    const int tick = Runner().Tick();
    if (!CanPlay() || !_agent->Controllable) {
        _lastTickNotStuck = tick;
        return false;
    }
    UseSkillAtRandom(tick);
    HopAtRandom(tick);
    JumpOverGaps(tick);
    JumpIfStuck(tick);
    PerformPlannedActions(tick);
    if (_agent->NetworkCC().IsGrounded) _isClimbing = false;
    input = _isClimbing ? InputForClimbing(tick) : _botInput;
    return true;
}

// Performs the actions that are due, and removes them from the plan.
void BotController::PerformPlannedActions(int tick) {
    std::erase_if(_plannedActions, [this, tick](const PlannedAction& action) {
        const bool isDue = action.Tick <= tick;
        if (!isDue) return false;
        if (action.Button)
            Press(action.Button, tick);
        else
            TurnTo(action.Direction, tick);
        return true;
    });
}

void BotController::TurnTo(float direction, int tick) {
    // The runner needs a moment to turn around. That doesn't count as being stuck.
    if (direction != _botInput.MoveDirection.x) _lastTickNotStuck = tick;
    _botInput.MoveDirection = {direction, 0};
}

void BotController::UseSkillAtRandom(int tick) {
    constexpr float chanceToUse = 0.3f;
    if (tick <= _nextSkillTick) return;
    const int secondsUntilNext = RulesRandom().Int(1, 6);
    _nextSkillTick = AfterSeconds(float(secondsUntilNext));
    if (RulesRandom().Chance(chanceToUse)) Press(&GameplayInput::UseSkill, tick);
}

// Returns the minimum time between a bot's hops, which are jumps at random times. Good bots hop less often,
// because a hop can spoil the next jump that a bot trigger requires.
static float MinSecondsBetweenHops(BotDifficultyType difficulty) {
    switch (difficulty) {
        case BotDifficultyType::Easy:
            return 2;
        case BotDifficultyType::Normal:
            return 4;
        default:
            return 8;
    }
}

void BotController::HopAtRandom(int tick) {
    if (tick <= _nextHopTick) return;
    const bool hasJustStarted = _nextHopTick == 0;
    const float secondsUntilNext = MinSecondsBetweenHops(_difficulty) * RulesRandom().Float(1, 3.5f);
    _nextHopTick = AfterSeconds(secondsUntilNext);
    if (!hasJustStarted && _agent->NetworkCC().IsGrounded) Press(&GameplayInput::Jump, tick);
}

// Makes the runner jump over gaps on maps without bot triggers. Bots that miss jumps may notice gaps late.
void BotController::JumpOverGaps(int tick) {
    constexpr float minDepth = 3;  // cells; bots run through shallower gaps
    if (_hasBotTriggers || !_agent->NetworkCC().IsGrounded) return;
    const Vector3 ahead{_botInput.MoveDirection.x * 0.5f, 0.1f};
    const bool hasGroundAhead = bool(Raycast(Object().Position() + ahead, {0, -1}, minDepth, "Ground"));
    if (hasGroundAhead) return;
    constexpr float chanceToNotice = 0.5f;  // in each tick, for bots that miss most jumps
    if (!_missesJumps || RulesRandom().Chance(chanceToNotice)) Press(&GameplayInput::Jump, tick);
}

// Makes the runner jump if it hasn't moved for a while, and turn around after several jumps.
void BotController::JumpIfStuck(int tick) {
    const float x = Object().Position().x;
    const bool hasMovedOn = std::abs(x - _lastMovedToX) > 1;
    if (hasMovedOn) {
        _lastMovedToX = x;
        _lastTickNotStuck = tick;
        _jumpsToGetFree = 0;
        return;
    }
    const int ticksBetweenJumps = _missesJumps ? 90 : 30;  // bots that miss jumps also do this less often
    const int nextJumpTick = _lastTickNotStuck + ticksBetweenJumps * (_jumpsToGetFree + 1);
    if (tick < nextJumpTick) return;

    // A runner who only falls isn't stuck. But a runner who has jumped to get free jumps again in the air.
    const bool isInAir = !_agent->NetworkCC().IsGrounded && !HoldsOnToWall();
    const bool isFirstJump = _jumpsToGetFree == 0;
    if (isInAir && isFirstJump) return;

    Press(&GameplayInput::Jump, tick);
    if (HoldsOnToWall()) _isClimbing = true;
    constexpr int jumpsUntilTurn = 6;
    ++_jumpsToGetFree;
    if (_jumpsToGetFree % jumpsUntilTurn == 0) _botInput.MoveDirection.x *= -1;
}

// Returns true if the runner is on a wall and doesn't slip down.
bool BotController::HoldsOnToWall() const {
    const bool slipsDown = _agent->NetworkCC().Velocity->y < 0;
    return _agent->MovementState == MovementStates::WallSliding && !slipsDown;
}

// Returns the input with which the runner climbs between two walls. The runner steers away from the last
// wall, and jumps when it is on a wall and no longer rises. Without a second wall, it just jumps off the
// first.
GameplayInput BotController::InputForClimbing(int tick) {
    const OVNetworkCharacterController& mover = _agent->NetworkCC();
    const bool isOnWall = _agent->MovementState == MovementStates::WallSliding;
    const bool isRising = mover.Velocity->y > 0;
    if (isOnWall && !isRising) Press(&GameplayInput::Jump, tick);
    GameplayInput input = _botInput;
    input.MoveDirection = {-mover.WallDirection->x, 0};  // away from the last wall
    return input;
}

}  // namespace Orvanta

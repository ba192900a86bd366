#pragma once

#include <map>
#include <vector>

#include "core/GameInstance.h"
#include "data/buffs/StatType.h"
#include "effects/items/ItemEvents.h"
#include "level/format/InteractionSaves.h"
#include "network/NetworkBehaviour.h"
#include "simulation/input/GameplayInput.h"

namespace Orvanta {

class Bot;
class BotTriggerData;
class OVHeroController;

// Controls a runner in place of a player. The level's bot triggers say where to turn and jump. On maps
// without bot triggers, the runner jumps over gaps. The runner also uses its skill and its items, and hops at
// random times, so that bots behave differently. A runner that is stuck jumps, and turns around after several
// jumps.
//
// On the authority, this component controls the runners of bots. With Autoplay, it also controls the runner
// of this game instance's own player.
class BotController final : public NetworkBehaviour, Listener<ItemManagerEvent> {
public:
    static inline PerGameInstance<bool> Autoplay;  // for this game instance's own player

    bool IsPlaying() const { return _isPlaying; }
    // Sets the input for this tick. Returns false, and leaves `input` as it is, if the runner can't be
    // controlled now.
    bool OnInput(GameplayInput& input);

private:
    using ButtonPress = int32_t GameplayInput::*;
    // A button press or a change of direction that is due at a certain tick.
    struct PlannedAction {
        int Tick;
        ButtonPress Button = nullptr;  // null for a turn
        float Direction = 0;           // of a turn: 1 to the right, -1 to the left
    };

    void OnCreated() override;
    void Spawned() override;
    void Despawned() override;
    void OnTriggerStay(Collider& other) override;
    void OnEvent(const ItemManagerEvent& event) override;
    void ApplyStats(const std::map<StatType, float>& stats) const;
    bool CanPlay() const;
    bool IsForThisDifficulty(const BotTriggerData& trigger) const;
    bool MissesThisJump() const;
    void Press(ButtonPress button, int tick) { _botInput.*button = tick; }
    void PerformPlannedActions(int tick);
    void TurnTo(float direction, int tick);
    void UseSkillAtRandom(int tick);
    void HopAtRandom(int tick);
    void JumpOverGaps(int tick);
    void JumpIfStuck(int tick);
    bool HoldsOnToWall() const;
    GameplayInput InputForClimbing(int tick);

    Ref<OVHeroController> _agent;
    bool _isPlaying = false;
    float _accuracy = 1;  // see Bot::Accuracy
    BotDifficultyType _difficulty = BotDifficultyType::All;
    bool _missesJumps = false;
    bool _hasBotTriggers = false;  // true if the level has bot triggers

    GameplayInput _botInput;  // the bot's direction, and the tick of the last press of each button
    std::vector<PlannedAction> _plannedActions;
    std::map<const Collider*, int> _triggerIgnoredUntil;  // the tick until which each trigger is ignored
    int _nextSkillTick = 0;
    int _nextHopTick = 0;

    float _lastMovedToX = 0;    // the x position around which the runner has stayed
    int _lastTickNotStuck = 0;  // when the runner last moved on, turned or couldn't be controlled
    int _jumpsToGetFree = 0;    // since the runner last moved on
    bool _isClimbing = false;   // true from a jump off a wall until the runner is on the ground again
};

}  // namespace Orvanta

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

// Plays for a runner: he runs, turns and jumps where the level's bot triggers say so, and now and then uses what he has.
// On a map that has none of them, he jumps over gaps. So that no two run alike, he also hops when he feels like it. Where he
// can't get on, he tries to jump over it, and then the other way.
// On the authority it does so for bots, and on each peer for a player with Autoplay.
class BotController final : public NetworkBehaviour, Listener<ItemManagerEvent> {
public:
    static inline const PerGame<bool> Autoplay;  // for this peer's own player

    bool IsPlaying() const { return _isPlaying; }
    // What it wants in this tick, as a player's input would say it. False if it wants nothing new.
    bool OnInput(GameplayInput& input);

private:
    using Press = int32_t GameplayInput::*;
    struct Plan {
        int Tick;
        Press Button;     // none: it turns
        float Direction;  // to which side
    };

    void OnCreated() override;
    void Spawned() override;
    void Despawned() override;
    void OnTriggerStay(Collider& other) override;
    void OnEvent(const ItemManagerEvent& event) override;
    void TakeOver(const std::map<StatType, float>& stats) const;
    bool MayPlay() const;
    bool Obeys(const BotTriggerData& trigger, bool isJump) const;
    void TurnTo(float direction, int tick);
    void UseSkillAtRandom(int tick);
    void HopAtRandom(int tick);
    void JumpOverGaps(int tick);
    void GetOn(int tick);
    Vector2 Climb(int tick);

    Ref<OVHeroController> _agent;
    bool _isPlaying = false;
    float _accuracy = 1;
    BotDifficultyType _difficulty = BotDifficultyType::All;
    bool _missesJumps = false;
    bool _isGuided = false;  // the level has triggers

    GameplayInput _frameworkInput;  // keeps the ticks of old presses
    std::vector<Plan> _plans;
    std::map<const Collider*, int> _triggerEndTimeCache;  // ignored until that tick
    int _nextSkillTick = 0, _nextHopTick = 0;

    float _place = 0;     // about where he has been
    int _placeSince = 0;  // since that tick
    int _triesToGetOn = 0;
    bool _isClimbing = false;  // he has jumped off a wall
};

}  // namespace Orvanta

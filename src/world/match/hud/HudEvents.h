#pragma once

#include "events/EventBus.h"
#include "network/PlayerRef.h"

// The rules of a race post these events to update what the screen shows about the race.

namespace Orvanta {

class Agent;

// Updates what the bar at the top of the screen shows about a player.
struct RacePositionPlayerUIEvent {
    enum class E {
        Spawn,  // the player's runner has spawned
        Leave,
        Die,
        Win,
        Score,  // the player's runner has spawned in a crown chase, so the bar must also show the score
        UpdateHp,
    };
    E EventType = E::Spawn;
    Orvanta::PlayerRef PlayerRef;
    float HpPercentage = 0;  // for UpdateHp; from 0 to 1

    static void Trigger(E type, Orvanta::PlayerRef player, float hpPercentage = 0) {
        Post(RacePositionPlayerUIEvent{type, player, hpPercentage});
    }
};

// Updates TopBarUI, the bar at the top of the screen.
struct TobBarUIEvent {
    enum class E {
        On,
        Off,
        UpdatePlayer,      // shows all players of the match, also those who have left
        UpdateByLife,      // sorts the players by their remaining lives
        UpdateInputAgent,  // does nothing: the bar doesn't depend on which runner the player controls
    };
    E EventType = E::On;
    Orvanta::Agent* Agent = nullptr;

    static void Trigger(E type, Orvanta::Agent* agent = nullptr) { Post(TobBarUIEvent{type, agent}); }
};

// Controls the clock of a race.
struct RoundTimerUIEvent {
    enum class E {
        On,                  // a crown chase begins; GameManager then sends StartDecreaseTimer
        Off,                 // hides the clock
        SetTimer,            // stops the clock at Time
        StartDecreaseTimer,  // counts down from Time
        StartIncreaseTimer,  // starts a time attack; the clock shows the time that is left
    };
    E EventType = E::On;
    float Time = 0;  // seconds

    static void Trigger(E type, float time = 0) { Post(RoundTimerUIEvent{type, time}); }
};

// Posted with Dead when the local player's runner has been removed in a mode without respawns: the player
// then watches the others. Posted with Off when the player gets a new runner, or when the match is decided.
struct SpectatorUIEvent {
    enum class E { Off, Dead };
    E EventType = E::Off;

    static void Trigger(E type) { Post(SpectatorUIEvent{type}); }
};

// Shows the direction of the race for a moment.
struct DirectionGuideUIEvent {
    static void Trigger() { Post(DirectionGuideUIEvent{}); }
};

struct SuperCoinEvent {
    int Count = 0;

    static void Trigger(int count) { Post(SuperCoinEvent{count}); }
};

// Updates the button of the local player's item.
struct ItemUIEvent {
    enum class E { On, CoolDown, Off };
    static constexpr int None = -1;  // ItemId and Count of an Off event

    E EventType = E::On;
    int ItemId = None;
    int Count = None;

    static void Trigger(E type, int itemId, int count) { Post(ItemUIEvent{type, itemId, count}); }
    static void TriggerOff() { Trigger(E::Off, None, None); }
};

}  // namespace Orvanta

#pragma once

#include <string>

#include "core/Vector.h"
#include "network/NetworkValue.h"

namespace Orvanta {

// A player's input for one tick.
//
// Each button is stored as the tick of its last press. A press is new if its tick is later than in the input
// that was applied before. So each press counts once, also if inputs are repeated or lost.
struct GameplayInput {
    enum class GameplayAction {
        SwitchDirection = 1,
        AutoRun,
        Jump,
        Slide,
        Wire,
        ReleaseWire,
        UseSkill,
        UseItem,
    };

    Vector2 MoveDirection;
    NetworkBool AutoRun;
    int32_t SwitchDirection = 0;
    int32_t Jump = 0;
    int32_t Slide = 0;
    int32_t Wire = 0;
    int32_t ReleaseWire = 0;  // the last tick in which the wire button wasn't held
    int32_t UseSkill = 0;
    int32_t UseItem = 0;

    void Reset() { *this = {}; }
    // Sets the last press of all buttons to this tick, so that earlier presses don't count any more.
    void ResetActions(int tick);
    // Returns true if any button was pressed later than in `other`.
    bool IsNewerThan(const GameplayInput& other) const;
    std::string ToString() const;  // for logs: the direction and the last jump

    // Called by the session for each input that a client has sent. Returns false if the input must be
    // ignored, because its direction isn't a finite number. Doesn't change the input.
    static bool Validate(GameplayInput& input);
};

}  // namespace Orvanta

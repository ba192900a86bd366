#pragma once

#include <string>

#include "core/Vector.h"
#include "network/NetworkValue.h"

namespace Orvanta {

// What a player wants in one tick.
//
// A press is the tick of the last one. It is new if it is later than that of the input which was applied before,
// so it counts once, however often the input is repeated and if some are lost.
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
    int32_t ReleaseWire = 0;  // the last tick in which the wire was not held
    int32_t UseSkill = 0;
    int32_t UseItem = 0;

    void Reset() { *this = {}; }
    void ResetActions(int tick);
    bool IsNewerThan(const GameplayInput& input) const;  // any press
    std::string ToString() const;

    // Mends what a player's machine sent, which may be anything; false if it can't be used. A session is
    // started with InputFormat::Of(&GameplayInput::Sanitize).
    static bool Sanitize(GameplayInput& input);
};

}  // namespace Orvanta

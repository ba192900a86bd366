#pragma once

namespace Orvanta {

// What a player did in all of a match, as far as the authority has seen it.
struct PlayerPlayData {
    float TotalDamageDealt = 0;
    float TotalDamageTaken = 0;
};

}  // namespace Orvanta

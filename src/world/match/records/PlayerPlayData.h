#pragma once

namespace Orvanta {

// Totals of a player for the whole match. Only the authority counts them.
struct PlayerPlayData {
    float TotalDamageDealt = 0;
    float TotalDamageTaken = 0;
};

}  // namespace Orvanta

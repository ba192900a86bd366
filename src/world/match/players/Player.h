#pragma once

#include "match/players/Participant.h"

namespace Orvanta {

// A person in the match.
class Player final : public Participant {
public:
    bool IsBot() const override { return false; }
};

}  // namespace Orvanta

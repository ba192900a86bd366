#pragma once

#include <map>
#include <random>

#include "core/Peer.h"
#include "core/Vector.h"
#include "level/format/UserLevelData.h"

namespace Orvanta {

class CapsuleMover;

// Runs round a map as bots do: it only runs, and turns and jumps where the map tells it to.
class LapRunner {
public:
    // A clumsy one, any but number 0, jumps only at every third chance.
    LapRunner(const UserLevelData& map, uint32_t number);

    // Seconds from the start until it has passed all checkpoints in their order and is at the first again; 0 if
    // it hasn't made it after `limit`.
    float RunLap(float limit);

    Vector2 Position() const;
    int Reached() const { return _reached; }  // checkpoints

private:
    void Build();
    void HearTriggers(float now);
    void Jump();
    void Move();

    const UserLevelData& _map;
    Peer _peer;
    Peer::Scope _scope{_peer};
    CapsuleMover* _mover;
    Vector2 _velocity;
    float _direction;
    int _jumps = 0;      // since it last stood
    int _jumpTicks = 0;  // in which the jump still lifts
    int _reached = 0;
    std::map<const void*, float> _deafUntil;  // by trigger
    const bool _clumsy;
    std::mt19937 _random;
};

}  // namespace Orvanta

#pragma once

#include "network/PlayerRef.h"
#include "objects/Component.h"
#include "tasks/Routine.h"

namespace Orvanta {

// In time attacks: a light that flies from where a runner died to where he is back, stays there for a moment and goes.
class RespawnEffectComponent final : public Component {
public:
    void SetPlayerRef(PlayerRef player) { _playerRef = player; }

private:
    void OnEnabled() override { Follow(); }
    void OnDisabled() override { StopRoutines(*this); }
    Routine Follow();

    PlayerRef _playerRef;
    float _effectFollowTime = 0.5f, _effectRemainTime = 1;  // seconds
    TEMPLATE_FIELDS(_effectFollowTime, _effectRemainTime)
};

}  // namespace Orvanta

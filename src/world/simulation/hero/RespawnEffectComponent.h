#pragma once

#include "network/PlayerRef.h"
#include "objects/Component.h"
#include "tasks/Routine.h"

namespace Orvanta {

// A light that appears where a runner has died in a time attack. When the runner respawns, the light flies to
// the runner's new place, and disappears a moment later.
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

#pragma once

#include "foundations/SingletonNoMono.h"
#include "match/ModeType.h"
#include "network/PlayerRef.h"

namespace Orvanta {

struct UserLevelData;

// The rules that differ between the modes.
class GameModeManager final : public Core::SingletonNoMono<GameModeManager> {
public:
    Orvanta::ModeType ModeType() const { return _modeType; }
    void SetModeType(Orvanta::ModeType mode) { _modeType = mode; }
    void SetLevelMode(const UserLevelData& level);

    void OnPlayerDead(PlayerRef player) const;
    void ProcessHeroSpawn(PlayerRef player) const;

private:
    Orvanta::ModeType _modeType = Orvanta::ModeType::Main;
};

}  // namespace Orvanta

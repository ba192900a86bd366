#pragma once

#include "foundations/SingletonNoMono.h"
#include "match/ModeType.h"

namespace Orvanta {

struct UserLevelData;

// The rules that differ between the modes. So far it only knows which mode the level is made for.
class GameModeManager final : public Core::SingletonNoMono<GameModeManager> {
public:
    void SetLevelMode(const UserLevelData& level);
    Orvanta::ModeType ModeType() const { return _modeType; }

private:
    Orvanta::ModeType _modeType = Orvanta::ModeType::Main;
};

}  // namespace Orvanta

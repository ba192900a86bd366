#pragma once

#include "foundations/SingletonNoMono.h"
#include "match/ModeType.h"

namespace Orvanta::Engine {

namespace UserLevelEditor {
struct UserLevelData;
}

// The rules that differ between the modes. So far it only knows which mode the level is made for.
class GameModeManager final : public Core::SingletonNoMono<GameModeManager> {
public:
    void SetLevelMode(const UserLevelEditor::UserLevelData& level);
    Engine::ModeType ModeType() const { return _modeType; }

private:
    Engine::ModeType _modeType = Engine::ModeType::Main;
};

}  // namespace Orvanta::Engine

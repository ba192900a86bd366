#include "presentation/UIManager.h"
#include "scenes/GameSceneBase.h"
#include "title/TitleUI.h"

namespace Orvanta {

// The first scene of the game, which only has the title screen.
class TitleScene final : public GameSceneBase {
    void NetworkSpawnReady() override { UIManager::Instance().OpenUI<TitleUI>(); }
};
REGISTER_COMPONENT(TitleScene)

}  // namespace Orvanta

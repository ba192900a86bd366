#include "lobby/world/mine/CopyLevelPopupUI.h"

#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(CopyLevelPopupUI)

Task<> CopyLevelPopupUI::OnConfirmed(std::string mapName) {
    UIManager::Instance().CloseUI<CopyLevelPopupUI>();
    return OnConfirm(mapName);
}

}  // namespace Orvanta

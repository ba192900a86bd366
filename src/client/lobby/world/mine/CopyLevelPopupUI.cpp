/*
 * Passes the name that the player confirms to the callback given to Open, which makes the copy.
 */
#include "lobby/world/mine/CopyLevelPopupUI.h"

#include "lobby/world/mine/FreeMapName.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(CopyLevelPopupUI)

void CopyLevelPopupUI::Open(std::string originalName, std::function<Task<>(std::string mapName)> onConfirm) {
    CopyLevelPopupUI* popup = UIManager::Instance().OpenUI<CopyLevelPopupUI>();
    if (!popup) return;
    popup->_originalName = std::move(originalName);
    popup->_onConfirm = std::move(onConfirm);
}

std::string CopyLevelPopupUI::SuggestName(const MapList& maps) const {
    // For "Castle", this suggests "Castle 2", or "Castle 3" if the player already has a "Castle
    // 2".
    return FreeMapName(_originalName, maps);
}

Task<> CopyLevelPopupUI::OnConfirmed(std::string mapName) {
    UIManager::Instance().CloseUI<CopyLevelPopupUI>();
    return _onConfirm(mapName);
}

}  // namespace Orvanta

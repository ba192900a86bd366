#include "lobby/world/mine/CopyLevelPopupUI.h"

#include "lobby/world/mine/FreeMapName.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(CopyLevelPopupUI)

void CopyLevelPopupUI::Open(std::string original, std::function<Task<>(std::string mapName)> onConfirm) {
    CopyLevelPopupUI* popup = UIManager::Instance().OpenUI<CopyLevelPopupUI>();
    if (!popup) return;
    popup->_original = std::move(original);
    popup->_onConfirm = std::move(onConfirm);
}

std::string CopyLevelPopupUI::Suggestion(const MapList& maps) const {
    return FreeMapName(_original, maps);
}

Task<> CopyLevelPopupUI::OnConfirmed(std::string mapName) {
    UIManager::Instance().CloseUI<CopyLevelPopupUI>();
    return _onConfirm(mapName);
}

}  // namespace Orvanta

#include "lobby/world/mine/CopyLevelPopupUI.h"

#include "core/Text.h"
#include "level/storage/MapUtils.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(CopyLevelPopupUI)

void CopyLevelPopupUI::Open(std::string original, std::function<Task<>(std::string mapName)> onConfirm) {
    CopyLevelPopupUI* popup = UIManager::Instance().OpenUI<CopyLevelPopupUI>();
    if (!popup) return;
    popup->_original = std::move(original);
    popup->_onConfirm = std::move(onConfirm);
}

// "Castle 2" is followed by "Castle 3".
static std::string WithoutNumber(const std::string& name) {
    const size_t blank = name.find_last_not_of("0123456789");
    return blank != std::string::npos && blank > 0 && name[blank] == ' ' ? name.substr(0, blank) : name;
}

std::string CopyLevelPopupUI::Suggestion(int attempt) const {
    const std::string number = Format(" {0}", attempt + 1);
    return WithoutNumber(_original).substr(0, MapUtils::MAX_MAP_NAME_LENGTH - number.size()) + number;
}

Task<> CopyLevelPopupUI::OnConfirmed(std::string mapName) {
    UIManager::Instance().CloseUI<CopyLevelPopupUI>();
    return _onConfirm(mapName);
}

}  // namespace Orvanta

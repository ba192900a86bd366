#include "lobby/world/mine/LevelNamePopupUIBase.h"

#include <algorithm>

#include "core/Log.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/PopupOnError.h"
#include "level/storage/MapUtils.h"
#include "lobby/world/MapListProvider.h"
#include "lobby/world/mine/FreeMapName.h"
#include "presentation/UIManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

void LevelNamePopupUIBase::OnCreated() {
    _inputNewLevelName.SetMaxLength(MapUtils::MAX_MAP_NAME_LENGTH);
    _inputNewLevelName.Changed().Add(*this, &LevelNamePopupUIBase::OnNameChanged);
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseLastUI(); });
    _btnConfirm.Clicked().Add(
        [this] { Utils::PopupOnErrorAsync(Confirm(), LocalizationManager::Get(ErrorMessage())); });
}

Task<> LevelNamePopupUIBase::OnOpen() {
    EnterSuggestion("");  // the field stays empty until a free name has been found
    return SuggestFreeName();
}

// Writes the suggested name into the field and selects it, so that typing replaces it.
void LevelNamePopupUIBase::EnterSuggestion(const std::string& name) {
    _inputNewLevelName.Set(name);
    OnNameChanged(name);
    _inputNewLevelName.Focus();
}

std::string LevelNamePopupUIBase::SuggestName(const MapList& maps) const {
    return FreeMapName("Map", maps, /*firstNumber=*/1);
}

// Suggests a name that no map has, so that players without a keyboard can confirm at once.
Task<> LevelNamePopupUIBase::SuggestFreeName() try {
    const Task<MapList> call = MapListProvider::GetMyMapList();
    const MapList maps = co_await call;
    // In the meantime, the player may have closed the popup or entered a name.
    const bool isOpen = Alive() && Object().Active();
    if (!isOpen || !_inputNewLevelName.Get().empty()) co_return;
    EnterSuggestion(SuggestName(maps));
} catch (...) {
    LogCurrentException("Can't suggest a name for a map");
}

// Spaces at the end are allowed in the field, since the player may go on typing. Confirm removes them.
void LevelNamePopupUIBase::OnNameChanged(const std::string& text) {
    _inputNewLevelName.Set(MapUtils::SanitizeMapName(text));
    _btnConfirm.SetInteractable(MapUtils::IsValidName(Trim(_inputNewLevelName.Get())));
}

Task<> LevelNamePopupUIBase::Confirm() {
    const std::string name(Trim(_inputNewLevelName.Get()));
    const CommonLoadingUI::Shown waiting;
    const Task<MapList> call = MapListProvider::GetMyMapList();
    const MapList maps = co_await call;
    const auto blocksName = [&](const MapSlotData& map) {
        const bool isNamesake = map.Entry.mapname() == name;
        // Some popups allow certain names that are taken. For example, a new map can have the name of an
        // unsaved draft, which the editor then opens.
        return isNamesake && !MayReuseNameOf(map);
    };
    if (std::ranges::any_of(maps, blocksName)) {
        const auto focusInput = [popup = Ref(this)] {
            if (popup) popup->_inputNewLevelName.Focus();
        };
        co_return AnnouncementUI::Open(LocalizationManager::Get("map_name_taken"), focusInput);
    }
    const Task<> confirmation = OnConfirmed(name);
    co_await confirmation;
}

}  // namespace Orvanta

#include "lobby/modes/GameModeSelectionButton.h"

#include "data/modes/GameModeSelectionData.h"
#include "lobby/modes/GameModeSelectionUI.h"
#include "online/GroupSessionManager.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(GameModeSelectionButton)

void GameModeSelectionButton::OnCreated() {
    _btnMode.Clicked().Add([] { UIManager::Instance().OpenUI<GameModeSelectionUI>(); });
}

void GameModeSelectionButton::Refresh() {
    const GroupSessionInfo* party = GroupSessionManager::Instance().GroupInfo();
    _btnMode.SetInteractable(!party || party->IsHost());
    // Each card on the screen of modes stands for a mode. But a party can also play a map that has no card,
    // such as one that a player has built. The mode of this map must be fetched.
    const int cardIndex = SelectedMode::Index();
    const bool isPartyMapWithoutCard = party && cardIndex == SelectedMode::NoCard;
    if (isPartyMapWithoutCard) {
        _awaitedMapId = party->MapId;
        ShowModeOfPartyMap(_awaitedMapId);
        return;
    }
    _awaitedMapId.clear();  // ShowModeOfPartyMap now ignores responses that are still on their way
    const GameModeSelectionData* card = SelectedMode::Card(cardIndex);
    if (card) ShowMode(card->icon_path, card->Title());
}

// If the mode has no icon, the previous icon stays.
void GameModeSelectionButton::ShowMode(const std::string& iconPath, const std::string& title) const {
    if (!iconPath.empty()) _imgIcon.Set(AtlasManager::GetSprite(iconPath));
    _txtTitle.Set(title);
}

// Fetches the party's map from the backend to show its mode. This is necessary for maps without a card on the
// screen of modes, such as those that players have built.
Routine GameModeSelectionButton::ShowModeOfPartyMap(std::string mapId) {
    const auto mapCall = GroupSessionManager::Instance().GetMapDataAsync();
    const Commons::MapEntry& map = co_await mapCall;
    const ModeType mode = GetModeType(map.mapmode());
    const bool isStillSelected = mapId == _awaitedMapId;
    if (isStillSelected) ShowMode(GetModeIconPath(mode), Localized(mode));
}

}  // namespace Orvanta

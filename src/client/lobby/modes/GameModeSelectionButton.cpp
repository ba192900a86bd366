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
    const int index = SelectedMode::Index();
    _map = index < 0 ? party->MapId : "";
    if (index < 0) {
        SetByMap(_map);
        return;
    }
    if (const GameModeSelectionData* card = SelectedMode::Card(index)) Set(card->icon_path, card->Title());
}

// Shows the icon and the title of a mode. If the mode has no icon, the previous icon stays.
void GameModeSelectionButton::Set(const std::string& icon, const std::string& title) const {
    if (!icon.empty()) _imgIcon.Set(AtlasManager::GetSprite(icon));
    _txtTitle.Set(title);
}

// Shows the mode of a map that doesn't belong to a card, such as one that a player has built.
Routine GameModeSelectionButton::SetByMap(std::string map) {
    const auto pendingMap = GroupSessionManager::Instance().GetMapDataAsync();
    const ModeType mode = GetModeType((co_await pendingMap).mapmode());
    // If _map is another one, the selection has changed during the call.
    if (_map == map) Set(GetModeIconPath(mode), Localized(mode));
}

}  // namespace Orvanta

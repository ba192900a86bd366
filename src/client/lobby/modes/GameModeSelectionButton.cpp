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
    index < 0 ? void(SetByMap(_map)) : Set(SelectedMode::Card(index)->Mode);
}

void GameModeSelectionButton::Set(ModeType mode) const {
    _imgIcon.Set(AtlasManager::GetSprite(GetModeIconPath(mode)));
    _txtTitle.Set(Localized(mode));
}

// One that players have built.
Routine GameModeSelectionButton::SetByMap(std::string map) {
    const auto asked = GroupSessionManager::Instance().GetMapDataAsync();
    const ModeType mode = GetModeType((co_await asked).mapmode());
    if (_map == map) Set(mode);  // else there is another one already
}

}  // namespace Orvanta

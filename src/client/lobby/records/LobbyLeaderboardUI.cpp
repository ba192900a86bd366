#include "lobby/records/LobbyLeaderboardUI.h"

#include "data/maps/MapTitle.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LobbyLeaderboardUI)

void LobbyLeaderboardUI::Open(const commons::MapEntry& map) {
    if (const LobbyLeaderboardUI* screen = UIManager::Instance().OpenUI<LobbyLeaderboardUI>())
        screen->SetLeaderboard(map);
}

void LobbyLeaderboardUI::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<LobbyLeaderboardUI>(); });
}

void LobbyLeaderboardUI::SetLeaderboard(const commons::MapEntry& map) const {
    _txtMapName.SetName(MapTitle(map.creatorid(), map.mapname()));
    const int count = map.leaderboard_size();
    for (int i = 0; i < int(_slots.size()); ++i) {
        const LeaderboardSlotUI& slot = *_slots[size_t(i)];
        slot.Self().SetActive(i < count);
        if (i < count) slot.ShowRank(map.leaderboard(i), i + 1);
    }
    _layerNothing.SetActive(count == 0);
}

}  // namespace Orvanta

/*
 * Opens an overlay with a map's records and fills its fixed set of rows from them, showing a
 * separate layer if there are none.
 */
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
    _txtMapName.SetPlainText(MapTitle(map.creatorid(), map.mapname()));
    const int recordCount = map.leaderboard_size();
    for (int i = 0; i < int(_slots.size()); ++i) {
        const LeaderboardSlotUI& slot = *_slots[size_t(i)];
        const int rank = i + 1;
        // With 3 records and 10 rows, the first three get ranks 1 to 3 and the others are hidden.
        // Records beyond the last row aren't shown.
        slot.Self().SetActive(i < recordCount);
        if (i < recordCount) slot.ShowRank(map.leaderboard(i), rank);
    }
    _layerNothing.SetActive(recordCount == 0);
}

}  // namespace Orvanta

/*
 * Fills a fixed set of slots with a map's runs in the order of its list, so runs beyond the last
 * slot aren't shown.
 */
#include "lobby/world/MapLeaderboardUI.h"

#include "foundations/Numbers.h"
#include "options/UserDataManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MapLeaderboardUI)

void MapLeaderboardUI::Show(const commons::MapEntry& map) const {
    const std::string& player = UserDataManager::Instance().UserData.UserId;
    const size_t count = size_t(map.leaderboard_size());
    for (size_t i = 0; i < _slots.size(); ++i) {
        // With 5 slots and 3 runs, slots 0 to 2 show ranks 1 to 3, and slots 3 and 4 are hidden.
        _slots[i]->Self().SetActive(i < count);
        if (i >= count) continue;
        const commons::LeaderboardEntry& run = map.leaderboard(int(i));
        _slots[i]->SetRank(i + 1);
        _slots[i]->SetSlot({.Name = run.nickname(),
            .Time = run.score(),
            .HeroId = GetIntValue(run.heroid()),
            .IsOwn = run.userid() == player});
    }
    _layerNothing.SetActive(count == 0);
}

}  // namespace Orvanta

/*
 * Assigns the players of the match to a fixed set of entries and sorts these by lives.
 * UpdatePlayer must run first, because UpdateOrderByLife and GetHeroIconTransform find only
 * entries that it has activated.
 */
#include "hud/bar/RacePositionUI.h"

#include "match/players/PlayerManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RacePositionUI)

// Shows the players of the match, also those who have left.
void RacePositionUI::UpdatePlayer() const {
    std::vector<InactivePlayer> players = PlayerManager::TotalPlayers();
    const auto hasNoHeroYet = [](const InactivePlayer& player) { return player.HeroID == 0; };
    std::erase_if(players, hasNoHeroYet);
    // Players beyond the number of entries aren't shown, and spare entries are hidden.
    for (size_t i = 0; i < _racePositionPlayerUIs.size(); ++i) {
        RacePositionPlayerUI& entry = *_racePositionPlayerUIs[i];
        const bool isUsed = i < players.size();
        entry.Object().SetActive(isUsed);
        if (isUsed) entry.SetTargetPlayer(players[i]);
    }
}

void RacePositionUI::UpdateOrderByLife() const {
    size_t index = 0;
    // The index grows only for players with an entry. If the second of three has none, the others
    // get the positions 0 and 1.
    for (const InactivePlayer& player : PlayerManager::LifeOrderedPlayers())
        if (const RacePositionPlayerUI* entry = Find(player.PlayerRef))
            entry->Object().SetSiblingIndex(index++);
}

RacePositionPlayerUI* RacePositionUI::Find(PlayerRef player) const {
    // A hidden entry still holds the player it showed last, so it must not match.
    for (const Ref<RacePositionPlayerUI>& entry : _racePositionPlayerUIs)
        if (entry->Object().ActiveSelf() && entry->Player() == player) return entry.Get();
    return nullptr;
}

Widget RacePositionUI::GetHeroIconTransform(PlayerRef player) const {
    const RacePositionPlayerUI* entry = Find(player);
    return entry ? entry->GetHeroIconTransform() : Widget();
}

}  // namespace Orvanta

#include "hud/bar/RacePositionUI.h"

#include "match/players/PlayerManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RacePositionUI)

void RacePositionUI::UpdatePlayer() const {
    std::vector<InactivePlayer> players = PlayerManager::TotalPlayers();
    std::erase_if(players, [](const InactivePlayer& player) { return player.HeroID == 0; });
    for (size_t i = 0; i < _racePositionPlayerUIs.size(); ++i) {
        RacePositionPlayerUI& entry = *_racePositionPlayerUIs[i];
        entry.Object().SetActive(i < players.size());
        if (i < players.size()) entry.SetTargetPlayer(players[i]);
    }
}

void RacePositionUI::UpdateOrderByLife() const {
    size_t place = 0;
    for (const InactivePlayer& player : PlayerManager::LifeOrderedPlayers())
        if (const RacePositionPlayerUI* entry = Find(player.PlayerRef))
            entry->Object().SetSiblingIndex(place++);
}

RacePositionPlayerUI* RacePositionUI::Find(PlayerRef player) const {
    for (const Ref<RacePositionPlayerUI>& entry : _racePositionPlayerUIs)
        if (entry->Object().ActiveSelf() && entry->Player() == player) return entry.Get();
    return nullptr;
}

Widget RacePositionUI::GetHeroIconTransform(PlayerRef player) const {
    const RacePositionPlayerUI* entry = Find(player);
    return entry ? entry->GetHeroIconTransform() : Widget();
}

}  // namespace Orvanta

/*
 * Shows the coins only in a stage, and activates the first ones up to the event's count: 2
 * activates the first two.
 */
#include "hud/bar/SuperCoinIndicator.h"

#include "match/GameManager.h"

namespace Orvanta {

REGISTER_COMPONENT(SuperCoinIndicator)

void SuperCoinIndicator::OnEvent(const SuperCoinEvent& event) {
    _coins.SetActive(GameManager::Room().MatchType == MatchType::Stage);
    for (size_t i = 0; i < _layerCoins.size(); ++i) _layerCoins[i].SetActive(int(i) < event.Count);
}

}  // namespace Orvanta

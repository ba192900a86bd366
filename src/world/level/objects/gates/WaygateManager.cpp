#include "level/objects/gates/WaygateManager.h"

#include "core/Text.h"
#include "match/players/AgentManager.h"
#include "match/pools/ShowEffect.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "show/WorldText.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

REGISTER_COMPONENT(WaygateManager)

void WaygateManager::AcquireKey(PlayerRef player) {
    if (HasStateAuthority()) _playerKeyCounts.Set(player, KeysOf(player) + 1);
}

bool WaygateManager::SpendKey(PlayerRef player) {
    const int count = KeysOf(player);
    if (count > 0) _playerKeyCounts.Set(player, count - 1);
    return count > 0;
}

void WaygateManager::DropKey(Vector3 position) {
    _droppedKeys.push_back(Runner().Spawn(_droppedKeyTemplate, position));
}

void WaygateManager::Reset() {
    for (const auto& [player, count] : _playerKeyCounts.Get()) _playerKeyCounts.Set(player, 0);
    for (const Ref<NetworkObject>& key : _droppedKeys)
        if (key) Runner().Despawn(key.Get());
    _droppedKeys.clear();
}

void WaygateManager::Render() {
    for (const auto [player, count] : _playerKeyCounts) UpdateIndicator(player, count);
}

// Shows the number of keys above the player's runner. Hides it if the player has no key or no runner.
void WaygateManager::UpdateIndicator(PlayerRef player, int keyCount) {
    constexpr Vector3 aboveHead{0, 3.5f, -1};
    const OVHeroController* hero = AgentManager::Get(player);
    // The number follows the runner that the player sees, whose position is interpolated between ticks.
    const GameObject* drawnRunner = hero && keyCount > 0 ? hero->NetworkCC().DrawnObject() : nullptr;
    Ref<GameObject>& shownIndicator = _playerKeyIndicators[player];
    if (!drawnRunner) {
        if (shownIndicator) shownIndicator->SetActive(false);  // returns the effect to its pool
        shownIndicator = nullptr;
        return;
    }
    const Vector3 position = drawnRunner->Position() + aboveHead;
    if (!shownIndicator) shownIndicator = ShowEffect(_indicator, position);
    if (!shownIndicator) return;  // ShowEffect has failed
    shownIndicator->SetPosition(position);
    shownIndicator->GetInChildren<WorldText>()->Text = keyCount > 1 ? Format("x{0}", keyCount) : "";
}

}  // namespace Orvanta

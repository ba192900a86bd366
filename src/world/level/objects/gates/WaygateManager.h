#pragma once

#include <map>

#include "core/GameInstance.h"
#include "level/objects/SharedLevelState.h"
#include "network/ReplicatedDictionary.h"

namespace Orvanta {

// Replicates how many waygate keys each player has, and shows the number above the runner. Each scene in
// which levels are played has this component.
class WaygateManager final : public SharedLevelState {
public:
    static inline PerGameInstance<Ref<WaygateManager>> Instance;

    int KeysOf(PlayerRef player) const { return _playerKeyCounts.Find(player).value_or(0); }

    // --- on the authority
    void AcquireKey(PlayerRef player);
    bool SpendKey(PlayerRef player);  // returns false if the player has none
    // Spawns a key that a creature was carrying. The first runner who touches the key gets it.
    void DropKey(Vector3 position);

    // --- set by the level's theme: the effect above runners with keys, and the template of dropped keys
    void RegisterWaygateKeyIndicators(std::string effect) { _indicator = std::move(effect); }
    void RegisterWaygateKeyDropObject(std::string name) { _droppedKeyTemplate = std::move(name); }

private:
    void OnCreated() override { *Instance = this; }
    void Reset() override;
    void Render() override;
    void UpdateIndicator(PlayerRef player, int keyCount);

    ReplicatedDictionary<PlayerRef, int, 16> _playerKeyCounts{this, "_playerKeyCounts"};

    std::string _indicator, _droppedKeyTemplate;
    std::vector<Ref<NetworkObject>> _droppedKeys;
    std::map<PlayerRef, Ref<GameObject>> _playerKeyIndicators;
};

}  // namespace Orvanta

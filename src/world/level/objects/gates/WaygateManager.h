#pragma once

#include <map>

#include "core/GameInstance.h"
#include "level/objects/SharedLevelState.h"
#include "network/ReplicatedDictionary.h"

namespace Orvanta {

// How many keys for waygates each player has. They float over the player's runner. Part of the level's scene.
class WaygateManager final : public SharedLevelState {
public:
    static inline const PerGame<Ref<WaygateManager>> Instance;

    int KeysOf(PlayerRef player) const { return _playerKeyCounts.Find(player).value_or(0); }

    // --- on the authority
    void AcquireKey(PlayerRef player);
    bool SpendKey(PlayerRef player);  // false if they have none
    // Somebody was carrying one: whoever comes first gets it.
    void DropKey(Vector3 at);

    // --- how the level's theme shows them: an effect, and a template
    void RegisterWaygateKeyIndicators(std::string effect) { _indicator = std::move(effect); }
    void RegisterWaygateKeyDropObject(std::string name) { _dropObject = std::move(name); }

private:
    void OnCreated() override { *Instance = this; }
    void Reset() override;
    void Render() override;
    void ShowKeys(PlayerRef player, int count);

    ReplicatedDictionary<PlayerRef, int, 16> _playerKeyCounts{this, "_playerKeyCounts"};

    std::string _indicator, _dropObject;
    std::vector<Ref<NetworkObject>> _dropped;
    std::map<PlayerRef, Ref<GameObject>> _playerKeyIndicators;
};

}  // namespace Orvanta

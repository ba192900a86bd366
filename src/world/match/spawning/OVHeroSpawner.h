#pragma once

#include <functional>
#include <vector>

#include "core/GameInstance.h"
#include "match/spawning/OVHeroSpawnEvent.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

// Brings runners into the level, in the order in which they were asked for. Only the authority's does.
class OVHeroSpawner final : public NetworkBehaviour, Listener<OVHeroSpawnEvent> {
public:
    // Where the level and the mode want a player's runner; the level says so when it is built.
    static inline const PerGame<std::function<GameObject*(PlayerRef)>> GetSpawnPoint;

    using Callback = std::function<void(NetworkObject& hero)>;
    void SpawnHero(int heroId, int skinId, PlayerRef player, Ref<GameObject> spawnPoint = {},
        const Callback& callback = {});

private:
    struct SpawnInfo {
        int heroId, skinId;
        PlayerRef player;
        Ref<GameObject> spawnPoint;
        Callback callback;
    };
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const OVHeroSpawnEvent& event) override;
    // Before the phase counts who is left: somebody may only be changing runners.
    int TickOrder() const override { return -1; }
    void Tick() override;
    void Despawned() override { _spawnQueue.clear(); }
    void Spawn(const SpawnInfo& wanted) const;

    std::vector<SpawnInfo> _spawnQueue;
};

}  // namespace Orvanta

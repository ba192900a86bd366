#pragma once

#include <functional>
#include <vector>

#include "core/GameInstance.h"
#include "match/spawning/OVHeroSpawnEvent.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

// Spawns runners in the order of their requests. Clients ignore requests.
class OVHeroSpawner final : public NetworkBehaviour, Listener<OVHeroSpawnEvent> {
public:
    // Returns the place where a player's runner spawns. LevelSpawner sets this function.
    static inline PerGameInstance<std::function<GameObject*(PlayerRef)>> GetSpawnPoint;

    using Callback = std::function<void(NetworkObject& hero)>;
    void SpawnHero(int heroId, int skinId, PlayerRef player, Ref<GameObject> spawnPoint = {},
        const Callback& callback = {});

private:
    struct SpawnInfo {  // a request for a runner
        int heroId, skinId;
        PlayerRef player;
        Ref<GameObject> spawnPoint;
        Callback callback;
    };
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const OVHeroSpawnEvent& event) override;
    // This component ticks before RunningPhase, which counts the runners. Otherwise, RunningPhase would miss
    // a player whose runner is just being replaced by another hero.
    int TickOrder() const override { return -1; }
    void Tick() override;
    void Despawned() override { _spawnQueue.clear(); }
    void Spawn(const SpawnInfo& request) const;

    std::vector<SpawnInfo> _spawnQueue;
};

}  // namespace Orvanta

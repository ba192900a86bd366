#pragma once

#include <set>

#include "core/Peer.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "network/NetworkBehaviour.h"
#include "network/RunnerCallbacks.h"
#include "simulation/input/GameplayInput.h"

namespace Orvanta {

class BotController;
class OVHeroController;

// Turns what a player does with his hands into the input of his runner, tick by tick.
class InputController final : public NetworkBehaviour, RunnerCallbacks, Listener<GamePhaseChangedEvent> {
public:
    // That of this player's runner; none while he has none.
    static inline const PerPeer<Ref<InputController>> Local;

    // A button went down. It counts in the next tick, if the runner can be controlled at this moment.
    void OnActionStarted(GameplayInput::GameplayAction action);

    // In a time attack: from the start, or from the last save point. False if he may not. What costs a life asks him first.
    bool OnRestartActionStarted();
    bool OnRestartAtSavePointActionStarted();

private:
    void OnCreated() override;
    void Spawned() override;
    void Despawned() override;
    void OnInput(NetworkRunner& runner, NetworkInput& input) override;
    void OnEvent(const GamePhaseChangedEvent& event) override;

    void Sample(int tick);
    bool PressCached(GameplayInput::GameplayAction action) { return _actionStartedCache.erase(action); }
    bool IsRestartEnable() const;
    bool MayStartOver() const;
    void Restart(bool isHardReset);

    float _minimumInputX = 0.5f;  // a stick that is pushed less counts as free
    TEMPLATE_FIELDS(_minimumInputX)

    Ref<OVHeroController> _agent;
    Ref<BotController> _autoplay;
    GameplayInput _frameworkInput;  // keeps the ticks of old presses
    std::set<GameplayInput::GameplayAction> _actionStartedCache;
    float _swipeBefore = 0;
    bool _stickEnabled = true;
};

}  // namespace Orvanta

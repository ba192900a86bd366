#pragma once

#include <set>

#include "core/GameInstance.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "network/Milli.h"
#include "network/NetworkBehaviour.h"
#include "network/RunnerCallbacks.h"
#include "simulation/input/GameplayInput.h"
#include "simulation/input/OVJoystickEvent.h"

namespace Orvanta {

class BotController;
class OVHeroController;

// Turns what a player's hands do into the runner's input, tick by tick.
class InputController final : public NetworkBehaviour,
                              RunnerCallbacks,
                              Listeners<GamePhaseChangedEvent, OVJoystickEvent> {
public:
    // That of this player's runner; none while there is none.
    static inline const PerGame<Ref<InputController>> Local;

    // A button went down. It counts in the next tick, if the runner can be controlled at this moment.
    void OnActionStarted(GameplayInput::GameplayAction action);

    // Where the player has aimed by hand for the next action: up to 1 each way. For the authority, and only once.
    Vector2 TakeAim() { return std::exchange(_aim, {}); }

    // In a time attack: from the start, or from the last save point. False if not allowed. What costs a life asks first.
    bool OnRestartActionStarted();
    bool OnRestartAtSavePointActionStarted();

private:
    void OnCreated() override;
    void Spawned() override;
    void Despawned() override;
    void OnInput(NetworkRunner& runner, NetworkInput& input) override;
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void OnEvent(const OVJoystickEvent& event) override;
    void OnAimed(MilliVector2 aim);
    RemoteCall<&InputController::OnAimed> RPC_Aim{this, From::InputAuthority, To::Authority};

    void Sample(int tick);
    bool PressCached(GameplayInput::GameplayAction action) { return _actionStartedCache.erase(action); }
    bool IsRestartEnable() const;
    void Restart(bool isHardReset);

    float _minimumInputX = 0.5f;  // a stick that is pushed less counts as free
    TEMPLATE_FIELDS(_minimumInputX)

    Ref<OVHeroController> _agent;
    Ref<BotController> _autoplay;
    GameplayInput _frameworkInput;  // keeps the ticks of old presses
    std::set<GameplayInput::GameplayAction> _actionStartedCache;
    float _swipeBefore = 0;
    bool _stickEnabled = true;
    Vector2 _aim;
};

}  // namespace Orvanta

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

// Reads the player's controls in each tick and converts them to the input of the player's runner.
class InputController final : public NetworkBehaviour,
                              RunnerCallbacks,
                              Listeners<GamePhaseChangedEvent, OVJoystickEvent> {
public:
    // The controller of the local player's runner. Null if there is none.
    static inline PerGameInstance<Ref<InputController>> Local;

    // Called when a button is pressed. The press is ignored if the runner can't be controlled at this moment.
    void OnActionStarted(GameplayInput::GameplayAction action);

    // Returns where the player has aimed with a stick, up to 1 in each direction, and resets this aim. Call
    // this function on the authority.
    Vector2 TakeAim() { return std::exchange(_aim, {}); }

    // Restarts the player's time attack from the beginning. If that costs a life, the player is asked first.
    // Returns false if a restart isn't possible now.
    bool OnRestartActionStarted();
    // Restarts the player's time attack at the last save point. Returns false if that isn't possible now.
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

    void ReadControls(int tick);
    void ReadButtons(int tick, float swipeY);
    Vector2 ReadDirection() const;
    Vector2 AutoRunDirection(float steeringX) const;
    // Returns true if the button was pressed since the last call.
    bool PressCached(GameplayInput::GameplayAction action) { return _actionStartedCache.erase(action); }
    bool IsRestartEnable() const;
    void Restart(bool isHardReset);

    float _minimumInputX = 0.5f;  // smaller horizontal directions of a stick count as 0
    TEMPLATE_FIELDS(_minimumInputX)

    Ref<OVHeroController> _agent;
    Ref<BotController> _autoplay;
    GameplayInput _frameworkInput;                                // keeps the ticks of earlier presses
    std::set<GameplayInput::GameplayAction> _actionStartedCache;  // presses that the next tick will send
    float _previousSwipeY = 0;
    bool _stickEnabled = true;
    Vector2 _aim;  // see TakeAim
};

}  // namespace Orvanta

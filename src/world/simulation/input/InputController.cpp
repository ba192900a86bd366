#include "simulation/input/InputController.h"

#include "agents/bots/BotController.h"
#include "data/constants/GamePlayConsts.h"
#include "interfaces/Controls.h"
#include "interfaces/Sounds.h"
#include "level/objects/SavePointManager.h"
#include "match/GameModeManager.h"
#include "match/StartingOver.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

REGISTER_COMPONENT(InputController)

using Action = GameplayInput::GameplayAction;

void InputController::OnCreated() {
    _agent = Object().Get<OVHeroController>();
    _autoplay = Object().Get<BotController>();
}

void InputController::Spawned() {
    const Participant* player = PlayerManager::Get(NetObject()->InputAuthority());
    SetEnabled(!player || !player->IsBot());
    if (!Enabled() || !HasInputAuthority()) return;
    *Local = this;
    Runner().AddCallbacks(*this);
    StartListening();
}

void InputController::Despawned() {
    if (*Local == this) *Local = {};
    Runner().RemoveCallbacks(*this);
    StopListening();
    _actionStartedCache.clear();
    SetEnabled(false);
}

void InputController::OnEvent(const GamePhaseChangedEvent& event) {
    _stickEnabled = event.Phase != GamePhase::RoundResult;
}

// Sends the aim to the authority when the player releases a stick on the screen. Right after this event, the
// stick uses its skill or item.
void InputController::OnEvent(const OVJoystickEvent& event) {
    if (event.EventType == OVJoystickEventType::Release && !event.ShouldCancel) RPC_Aim(event.Value);
}

void InputController::OnAimed(MilliVector2 aim) {
    _aim = aim;
}

// --------------------------------------------------------------------------------- input of a tick

// Stores a press until the next tick sends it.
void InputController::OnActionStarted(Action action) {
    if (_agent->IsSpawned() && _agent->State == NetState::Active && _agent->Controllable)
        _actionStartedCache.insert(action);
}

void InputController::OnInput(NetworkRunner& runner, NetworkInput& input) {
    if (Active() && _agent->State == NetState::Active)
        ReadControls(runner.Tick());
    else
        _frameworkInput.Reset();
    if (_autoplay && _autoplay->IsPlaying()) _autoplay->OnInput(_frameworkInput);
    input.Set(_frameworkInput);
}

// Returns the direction in which the player steers. If its horizontal or vertical part is small, that part
// counts as 0.
Vector2 InputController::ReadDirection() const {
    const auto removeSmallParts = [this](Vector2 stick) {
        Vector2 direction = stick.Normalized();
        if (std::abs(direction.x) < _minimumInputX) direction.x = 0;
        if (std::abs(direction.y) < DataManager::GamePlay->JoystickSlideY) direction.y = 0;
        return direction;
    };
    const Vector2 stick = _stickEnabled ? removeSmallParts(Controls->ScreenStick()) : Vector2{};
    return stick == Vector2{} ? removeSmallParts(Controls->Move()) : stick;
}

void InputController::ReadControls(int tick) {
    const OVInputType type = Controls->CurrentInputType();
    const Vector2 direction = ReadDirection();
    const bool isAutoRunning = IsAutoRunning(type);
    _frameworkInput.AutoRun = isAutoRunning;
    _frameworkInput.MoveDirection = isAutoRunning ? AutoRunDirection(direction.x) : Vector2{direction.x, 0};
    const float swipeY = type == OVInputType::TOUCH ? direction.y : 0;
    ReadButtons(tick, swipeY);
}

// Returns the direction of the auto-run: where the player steers or, without steering, the last direction.
Vector2 InputController::AutoRunDirection(float steeringX) const {
    if (steeringX == 0) return _agent->NetworkCC().Fields.AutoRunDirection;
    return {std::copysign(1.f, steeringX), 0};
}

// Stores this tick as the last press of each button that was pressed since the last call. PressCached returns
// whether it was. The start of a swipe up counts as a press of the jump button, the start of a swipe down as
// a press of the slide button.
void InputController::ReadButtons(int tick, float swipeY) {
    const bool startsSwipeUp = swipeY > 0 && _previousSwipeY <= 0;
    const bool startsSwipeDown = swipeY < 0 && _previousSwipeY >= 0;
    _previousSwipeY = swipeY;
    GameplayInput& input = _frameworkInput;
    if (PressCached(Action::SwitchDirection)) input.SwitchDirection = tick;
    if (PressCached(Action::Jump) || startsSwipeUp) input.Jump = tick;
    if (PressCached(Action::Slide) || startsSwipeDown) input.Slide = tick;
    if (PressCached(Action::Wire)) input.Wire = tick;
    if (!Controls->IsWireHeld()) input.ReleaseWire = tick;  // in each tick in which the button isn't held
    if (PressCached(Action::UseSkill)) input.UseSkill = tick;
    if (PressCached(Action::UseItem)) input.UseItem = tick;
}

// ---------------------------------------------------------------------------------------- restarts

bool InputController::IsRestartEnable() const {
    return GameModeManager::Instance().ModeType() == ModeType::TimeAttack &&
           OV::CurrentPhase() == GamePhase::Running && _agent->IsSpawned() &&
           _agent->State == NetState::Active && _agent->Controllable;
}

bool InputController::OnRestartActionStarted() {
    if (!IsRestartEnable()) return false;
    // RequestRestart may first ask the player to confirm. So check again whether a restart is still possible.
    const auto restart = [self = Ref(this)] {
        constexpr bool isHardReset = true;
        if (self && self->IsRestartEnable()) self->Restart(isHardReset);
    };
    return RequestRestart(restart);
}

bool InputController::OnRestartAtSavePointActionStarted() {
    const bool canRestart =
        IsRestartEnable() && SavePointManager::GetActivatedSavePoint(_agent->GetPlayerRef());
    constexpr bool isHardReset = false;  // from the save point
    if (canRestart) Restart(isHardReset);
    return canRestart;
}

void InputController::Restart(bool isHardReset) {
    _agent->RPC_OnDead(isHardReset);
    Sounds->Play(SoundName::Restart, SameClipPlayType::StopAndPlay);
}

}  // namespace Orvanta

#include <algorithm>

#include "agents/bots/BotController.h"
#include "data/buffs/BuffType.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/actor/OVObject.h"
#include "simulation/actor/ObjectMovement.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/wire/WireAbility.h"

// Applies the input of the runner's player or bot. In each tick, these functions are called:
//
//     UseActions  uses the skill, the item and the parry
//     ApplyInput  steers, jumps and uses the wire, as a part of the movement step. Clients repeat that step
//                 for past ticks to correct their prediction.

namespace Orvanta {

using Action = GameplayInput::GameplayAction;

bool OVHeroController::IsBot() const {
    return _botController && _botController->IsPlaying() && !HasInputAuthority();
}

// Returns true if the runner obeys its input. A client also calls this function when it repeats past ticks,
// so the result must depend on replicated values only. _effectsAllowActions isn't replicated, but it is
// always true on clients, because only the authority has status effects.
bool OVHeroController::CanAct() const {
    return _effectsAllowActions && Controllable && !IsStatusInputBlocked();
}

// Returns the input for this tick. If no new input has arrived, returns the last one again. This doesn't
// repeat a press, because an input contains the tick of each button's last press.
GameplayInput OVHeroController::NextInput() const {
    GameplayInput input = Inputs;
    if (IsBot())
        input = _botInput;
    else
        GetInput(input);  // doesn't change `input` if no new input has arrived
    // A client could send a press with a tick in the future. Further presses of that button would be ignored
    // until then. So replace such a tick by the current one.
    for (int32_t* pressTick : {&input.SwitchDirection, &input.Jump, &input.Slide, &input.Wire,
             &input.ReleaseWire, &input.UseSkill, &input.UseItem})
        *pressTick = std::min(*pressTick, Runner().Tick());
    return input;
}

// ------------------------------------------------------------------------ skill, item and parry

// Uses the parry, the item or the skill if its button was pressed. An input contains the tick of each
// button's last press. If this tick is later than in the previous input, the button was pressed again.
void OVHeroController::UseActions() {
    if (IsBot()) _botController->OnInput(_botInput);
    const GameplayInput previous = Inputs;
    const GameplayInput current = NextInput();
    if (current.Jump > previous.Jump) RemoveStatusEffect(BuffType::Glide);
    if (current.Slide > previous.Slide) UseParry();
    if (current.UseItem > previous.UseItem) UseItem();
    if (current.UseSkill > previous.UseSkill) UseSkill(Action::UseSkill);
}

void OVHeroController::UseSkill(Action action) {
    if (!HasNetworkBuff(BuffType::Silence) && _ovObject->SkillAction(action)) CancelWire();
}

// ---------------------------------------------------------------------------------------- movement

void OVHeroController::ApplyMovementInput() {
    _objectMovement->HandleMovement();
    if (CanAct()) ApplyInput();
    _wireAbility->HandleMovement();
}

// Steers the runner, and lets it jump or use the wire if the button was pressed. As in UseActions, a later
// tick than in the previous input means that the button was pressed again.
void OVHeroController::ApplyInput() {
    const GameplayInput previous = Inputs;
    GameplayInput current = NextInput();
    const bool canSwitchDirection = Flippable() && _cc->Fields.SwitchDirectionTimer.ExpiredOrNotRunning();
    const bool isSwitchPressed = current.SwitchDirection > previous.SwitchDirection;
    if (isSwitchPressed && canSwitchDirection) {
        ReverseAutoRun();
        // The input still has the old direction, which would turn the runner back at once. Correct it in
        // `current`, which is also used in the next ticks until new input arrives.
        current.MoveDirection.x = _cc->Fields.AutoRunDirection.x;
    }
    Inputs = current;

    const Vector2 direction = current.MoveDirection.Normalized();
    if (current.AutoRun && direction.x != 0) SetAutoRunDirection(direction.x);
    if (current.Jump > previous.Jump) UseJump();
    if (MovementState != MovementStates::HookingWire) _cc->InputDirection = direction;
    // Without auto-run, a runner who starts a jump must not turn. So UseJump comes first, because Turn does
    // nothing during a jump.
    if (!current.AutoRun) Turn(direction.x);
    // The wire comes after the turn, because Turn would cancel a new shot.
    if (current.ReleaseWire > previous.ReleaseWire)
        ReleaseWire();
    else if (current.Wire > previous.Wire)
        ShootWire();
}

// Sets the direction of the auto-run and turns the runner: to the right or, if `directionX` is negative, to
// the left.
void OVHeroController::SetAutoRunDirection(float directionX) {
    _cc->Fields.AutoRunDirection = {directionX > 0 ? 1.f : -1.f, 0};
    Turn(directionX);
}

// Makes the runner run the other way.
void OVHeroController::ReverseAutoRun() {
    constexpr int minTicksBetweenSwitches = 2;
    MovementFields& fields = _cc->Fields;
    fields.SwitchDirectionTimer = TickTimer::FromTicks(minTicksBetweenSwitches);
    const bool runsToTheRight = fields.AutoRunDirection.x >= 0;
    SetAutoRunDirection(runsToTheRight ? -1.f : 1.f);
}

// Makes the runner turn right or, if `directionX` is negative, left. In the air, the runner can't turn, but
// still stops shooting the wire. The state Turning lasts until the runner no longer moves in the old
// direction.
void OVHeroController::Turn(float directionX) {
    const bool facesOtherWay = directionX * Object().Forward().x < 0;
    if (!facesOtherWay) return;
    if (MovementState == MovementStates::ShootingWire) ReleaseWire();
    const bool isJumpBeginning = MovementState == MovementStates::Jumping;  // the runner is still grounded
    if (!_cc->IsGrounded || isJumpBeginning || UsesWire()) return;
    MovementState = MovementStates::Turning;
    SetTrigger("Turn");
    _cc->Fields.SpeedBeforeTurn = _cc->Velocity->x;
    _cc->Fields.TurnDirection = directionX;
}

}  // namespace Orvanta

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

// Applies the input of the runner's player or bot in each tick:
//
//     UseActions  first the skill, the item and the parry
//     ApplyInput  then directions, jumps and the wire; clients repeat this part for past ticks, because it
//                 belongs to the movement step

namespace Orvanta {

using Action = GameplayInput::GameplayAction;

bool OVHeroController::IsBot() const {
    return _botController && _botController->IsPlaying() && !HasInputAuthority();
}

// Returns true if the runner obeys its input. A client also calls this function when it repeats past ticks,
// so the result must depend on replicated values only. _canMove isn't replicated, but it is always true on
// clients, because only the authority has status effects.
bool OVHeroController::CanAct() const {
    return _canMove && Controllable && !IsStatusInputBlocked();
}

// Returns the input for this tick. Each button in it is stored as the tick of its last press. If no input has
// arrived, returns the last one again: it has the same ticks, so it contains no new presses.
GameplayInput OVHeroController::NextInput() const {
    GameplayInput input = Inputs;
    if (IsBot())
        input = _botInput;
    else
        GetInput(input);  // doesn't change `input` if no new input has arrived
    // A client could send future ticks, which would block the button until then.
    for (int32_t* pressTick : {&input.SwitchDirection, &input.Jump, &input.Slide, &input.Wire,
             &input.ReleaseWire, &input.UseSkill, &input.UseItem})
        *pressTick = std::min(*pressTick, Runner().Tick());
    return input;
}

// ------------------------------------------------------------------------ skill, item and parry

// Each button is stored as the tick of its last press. So a press is new if its tick is later than in the
// previous input.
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

// Each button is stored as the tick of its last press. So a press is new if its tick is later than in the
// previous input.
void OVHeroController::ApplyInput() {
    const GameplayInput previous = Inputs;
    GameplayInput current = NextInput();
    const bool canSwitchDirection = Flippable() && _cc->Fields.SwitchDirectionTimer.ExpiredOrNotRunning();
    if (current.SwitchDirection > previous.SwitchDirection && canSwitchDirection)
        current.MoveDirection.x = ReverseAutoRun();
    Inputs = current;  // with the new direction, because NextInput may have to return this input again

    const Vector2 direction = current.MoveDirection.Normalized();
    if (current.AutoRun && direction.x != 0) SetAutoRunDirection(direction.x);
    if (current.Jump > previous.Jump) UseJump();
    if (MovementState != MovementStates::HookingWire) _cc->InputDirection = direction;
    // Without auto-run, a runner who starts a jump doesn't turn, so Turn follows UseJump.
    if (!current.AutoRun) Turn(direction.x);
    // Shoot the wire after the turn, because Turn would cancel the shot.
    if (current.ReleaseWire > previous.ReleaseWire)
        ReleaseWire();
    else if (current.Wire > previous.Wire)
        ShootWire();
}

// Lets the auto-run go to the right or, if `directionX` is negative, to the left. Also turns the runner.
void OVHeroController::SetAutoRunDirection(float directionX) {
    _cc->Fields.AutoRunDirection = {directionX > 0 ? 1.f : -1.f, 0};
    Turn(directionX);
}

// Makes the runner run the other way. Returns the new direction: 1 to the right, -1 to the left.
float OVHeroController::ReverseAutoRun() {
    constexpr int minTicksBetweenSwitches = 2;
    MovementFields& fields = _cc->Fields;
    fields.SwitchDirectionTimer = TickTimer::FromTicks(minTicksBetweenSwitches);
    const float directionX = fields.AutoRunDirection.x >= 0 ? -1.f : 1.f;
    SetAutoRunDirection(directionX);
    return directionX;
}

// Starts a turn if the runner faces the other way. The movement step then turns the object. The state Turning
// lasts until the velocity has changed its direction too. `directionX` is positive to the right, negative to
// the left.
void OVHeroController::Turn(float directionX) {
    const bool facesOtherWay = directionX * Object().Forward().x < 0;
    if (!facesOtherWay) return;
    if (MovementState == MovementStates::ShootingWire) ReleaseWire();
    const bool isJumpBeginning = MovementState == MovementStates::Jumping;  // the runner is still grounded
    if (!_cc->IsGrounded || isJumpBeginning || UsesWire()) return;
    MovementState = MovementStates::Turning;
    SetTrigger("Turn");
    _cc->Fields.TurnedFrom = _cc->Velocity->x;
    _cc->Fields.TurningTo = directionX;
}

}  // namespace Orvanta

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

// What his player or his bot wants comes in two halves. Directions, jumps and the wire belong to the movement step;
// the skill and the item stay outside of it and come first.

namespace Orvanta {

using Action = GameplayInput::GameplayAction;

bool OVHeroController::IsBot() const {
    return _botController && _botController->IsPlaying() && !HasInputAuthority();
}

// A client that runs past ticks again needs the answer for each of them. So all that it goes by there is replicated;
// _movable is about the status effects themselves, which only the authority has.
bool OVHeroController::MayAct() const {
    return _movable && Controllable && !IsStatusInputBlocked();
}

// This tick's input. If there is none, nothing new is wanted.
GameplayInput OVHeroController::NextInput() const {
    GameplayInput input = Inputs;
    if (IsBot())
        input = _botInput;
    else
        GetInput(input);
    // Nobody has pressed anything in a later tick.
    for (int32_t* press : {&input.SwitchDirection, &input.Jump, &input.Slide, &input.Wire, &input.ReleaseWire,
             &input.UseSkill, &input.UseItem})
        *press = std::min(*press, Runner().Tick());
    return input;
}

// ------------------------------------------------------------------------------- skill and item

void OVHeroController::UseActions() {
    if (IsBot()) _botController->OnInput(_botInput);
    const GameplayInput before = Inputs, now = NextInput();
    if (now.Jump > before.Jump) RemoveStatusEffect(BuffType::Glide);
    if (now.Slide > before.Slide) UseParry();
    if (now.UseItem > before.UseItem) UseItem();
    if (now.UseSkill > before.UseSkill) UseSkill(Action::UseSkill);
}

void OVHeroController::UseSkill(Action action) {
    if (!HasNetworkBuff(BuffType::Silence) && _ovObject->SkillAction(action)) CancelWire(false);
}

// ------------------------------------------------------------------------ the movement step's half

void OVHeroController::ApplyMovementInput() {
    _objectMovement->HandleMovement();
    if (MayAct()) ApplyInput();
    _wireAbility->HandleMovement();
}

void OVHeroController::ApplyInput() {
    MovementFields& fields = _cc->Fields;
    const GameplayInput before = Inputs;
    GameplayInput now = NextInput();
    Inputs = now;

    if (now.SwitchDirection > before.SwitchDirection && Flippable() &&
        fields.SwitchDirectionTimer.ExpiredOrNotRunning()) {
        fields.SwitchDirectionTimer = TickTimer::FromTicks(2);
        now.MoveDirection.x = fields.AutoRunDirection.x >= 0 ? -1.f : 1.f;
        fields.AutoRunDirection = {now.MoveDirection.x, 0};
        Turn(now.MoveDirection.x);
    }
    const Vector2 direction = now.MoveDirection.Normalized();
    if (now.AutoRun && direction.x != 0) {
        fields.AutoRunDirection = {direction.x > 0 ? 1.f : -1.f, 0};
        Turn(direction.x);
    }
    if (now.Jump > before.Jump) UseJump();
    if (MovementState != MovementStates::HookingWire) _cc->InputDirection = direction;
    if (!now.AutoRun) Turn(direction.x);
    // Last, so that turning in the same tick doesn't end a shot.
    if (now.ReleaseWire > before.ReleaseWire)
        CancelWire(true);
    else if (now.Wire > before.Wire)
        ShootWire();
}

// Who runs one way and wants the other turns round until his speed has done so too.
void OVHeroController::Turn(float direction) {
    if (direction * Object().Forward().x >= 0) return;
    if (MovementState == MovementStates::ShootingWire) CancelWire(true);
    const bool isLeaving = MovementState == MovementStates::Jumping;  // he jumps in this very tick
    if (!_cc->IsGrounded || isLeaving || !Flippable()) return;
    MovementState = MovementStates::Turning;
    SetTrigger("Turn");
    _cc->Fields.TurnedFrom = _cc->Velocity->x;
    _cc->Fields.TurningTo = direction;
}

}  // namespace Orvanta

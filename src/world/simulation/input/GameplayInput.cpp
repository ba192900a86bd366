/*
 * Resets, compares and checks inputs whose buttons hold ticks.
 */
#include "simulation/input/GameplayInput.h"

#include <cmath>

#include "core/Text.h"

namespace Orvanta {

void GameplayInput::ResetActions(int tick) {
    SwitchDirection = Jump = Slide = Wire = ReleaseWire = UseSkill = UseItem = tick;
}

// One later press is enough, even if other buttons are older: Jump 12 against 10 returns true
// although Slide is 5 against 8. A change of only MoveDirection or AutoRun doesn't count.
bool GameplayInput::IsNewerThan(const GameplayInput& other) const {
    return SwitchDirection > other.SwitchDirection || Jump > other.Jump || Slide > other.Slide ||
           Wire > other.Wire || ReleaseWire > other.ReleaseWire || UseSkill > other.UseSkill ||
           UseItem > other.UseItem;
}

std::string GameplayInput::ToString() const {
    return Format("({0}, {1}) , {2}", MoveDirection.x, MoveDirection.y, Jump);
}

bool GameplayInput::Validate(GameplayInput& input) {
    return std::isfinite(input.MoveDirection.x) && std::isfinite(input.MoveDirection.y);
}

}  // namespace Orvanta

/*
 * Lists the states of an NPC, one of which NpcBaseData picks as its RunState.
 */
#pragma once

namespace Orvanta {

enum class NpcStateType { NotInCameraFov, Idle, Run, Fall, Jump, DoubleJump, Die, Damage, Attack, Fly };

}  // namespace Orvanta

#pragma once

namespace Orvanta {

class Animator;
class GameObject;
class Template;
struct InactivePlayer;

// Creates a copy of a player's runner, as in the lobby, at a point of a stage. Returns null if the skin is
// unknown.
Animator* CreatePosingRunner(const Template& runner, const InactivePlayer& player, GameObject& point);

}  // namespace Orvanta

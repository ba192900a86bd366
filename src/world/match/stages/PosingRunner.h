#pragma once

namespace Orvanta {

class Animator;
class GameObject;
class Template;
struct InactivePlayer;

// A player's runner as he looks in the lobby, at a point of a stage beside the race. None if nobody knows his skin.
Animator* CreatePosingRunner(const Template& runner, const InactivePlayer& player, GameObject& point);

}  // namespace Orvanta

#pragma once

namespace Orvanta {

class Animator;
class GameObject;
class Template;
struct InactivePlayer;

// Creates a player's runner at a point of a stage, with the model that it has in the lobby. Returns the
// runner's animator, or null if the skin is unknown.
Animator* CreatePosingRunner(const Template& runner, const InactivePlayer& player, GameObject& point);

}  // namespace Orvanta

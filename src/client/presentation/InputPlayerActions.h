#pragma once

#include "controls/InputAction.h"

namespace Orvanta {

// What a player can do in a race and while building a level, with keyboard and gamepad. Each listener has actions of
// its own, and switches them itself.
struct InputPlayerActions final : InputActionMap {
    InputPlayerActions() : InputActionMap("Player") {}

    InputAction Move{this, "Move",
        {Directions{.Up = {"<Keyboard>/w", "<Keyboard>/upArrow"},
             .Down = {"<Keyboard>/s", "<Keyboard>/downArrow"},
             .Left = {"<Keyboard>/a", "<Keyboard>/leftArrow"},
             .Right = {"<Keyboard>/d", "<Keyboard>/rightArrow"}},
            "<Gamepad>/leftStick", "<Gamepad>/dpad"}};
    InputAction Jump{this, "Jump", {"<Keyboard>/space", "<Gamepad>/buttonSouth"}};
    InputAction Item{this, "Item", {"<Keyboard>/z", "<Keyboard>/comma", "<Gamepad>/buttonWest"}};
    InputAction Skill1{this, "Skill1", {"<Keyboard>/x", "<Keyboard>/period", "<Gamepad>/buttonEast"}};
    InputAction Disconnect{this, "Disconnect", {"<Keyboard>/escape", "<Gamepad>/select"}};
    InputAction RestartAtSavePoint{this, "RestartAtSavePoint",
        {Shortcut{"<Keyboard>/leftShift", "<Keyboard>/r", PressOrder::Any},
            Shortcut{"<Gamepad>/leftShoulder", "<Gamepad>/rightShoulder"},
            Shortcut{"<Gamepad>/rightShoulder", "<Gamepad>/leftShoulder"}}};
    InputAction Restart{this, "Restart", {"<Keyboard>/r", "<Gamepad>/start"}};
    InputAction Wire{this, "Wire", {"<Keyboard>/c", "<Keyboard>/m", "<Gamepad>/buttonNorth"}};
    // Parries. The shoulder comes first: it has no way to go, as a trigger has, and a parry is a matter of a moment.
    InputAction Slide{this, "Slide",
        {"<Keyboard>/v", "<Keyboard>/slash", "<Gamepad>/rightShoulder", "<Gamepad>/rightTrigger"}};
    InputAction SwitchDirection{this, "SwitchDirection", {"<Gamepad>/leftTrigger"}};  // for autorun
    // Before a race, in the first lesson and while one watches, where nobody can start over: what the button does that says so.
    InputAction PlayerReady{this, "PlayerReady", {"<Keyboard>/r", "<Gamepad>/start"}};
    InputAction LevelEditorUndo{this, "LevelEditorUndo", {Shortcut{"<Keyboard>/leftCtrl", "<Keyboard>/z"}}};
    InputAction LevelEditorRedo{this, "LevelEditorRedo", {Shortcut{"<Keyboard>/leftCtrl", "<Keyboard>/y"}}};
};

// The player has pressed `PlayerReady`.
struct ReadyKeyEvent {};

}  // namespace Orvanta

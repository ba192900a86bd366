#pragma once

#include "controls/InputAction.h"

namespace Orvanta {

// What players can do with keyboard and gamepad, in races and on screens. Several objects of this class can
// exist: enabling or disabling one of them doesn't affect the others.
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
    // Slides and parries. The hints on the screen show the first gamepad button in this list. This is the
    // shoulder button, because it reacts faster than the trigger, which has to be pulled.
    InputAction Slide{this, "Slide",
        {"<Keyboard>/v", "<Keyboard>/slash", "<Gamepad>/rightShoulder", "<Gamepad>/rightTrigger"}};
    // This action only works while autorun is on.
    InputAction SwitchDirection{this, "SwitchDirection", {"<Gamepad>/leftTrigger"}};
    // Clicks the button that shows the key of this action. There is such a button in the waiting room, in the
    // race of the tutorial, and while the player watches others. This action can share its keys with Restart,
    // because players can't restart in these places.
    InputAction PlayerReady{this, "PlayerReady", {"<Keyboard>/r", "<Gamepad>/start"}};
    InputAction LevelEditorUndo{this, "LevelEditorUndo", {Shortcut{"<Keyboard>/leftCtrl", "<Keyboard>/z"}}};
    InputAction LevelEditorRedo{this, "LevelEditorRedo", {Shortcut{"<Keyboard>/leftCtrl", "<Keyboard>/y"}}};
};

// Posted when the player has pressed a key of the action `PlayerReady`.
struct ReadyKeyEvent {};

}  // namespace Orvanta

#pragma once

#include "controls/InputAction.h"

namespace Orvanta {

// What players can do in the level editor with keyboard and gamepad. Several objects of this class can exist:
// enabling or disabling one of them doesn't affect the others.
struct EditorActions final : InputActionMap {
    EditorActions() : InputActionMap("Editor") {}

    InputAction MoveCell{this, "MoveCell",  // moves the selected cell, on which Build uses the tool
        {Directions{.Up = {"<Keyboard>/upArrow"},
             .Down = {"<Keyboard>/downArrow"},
             .Left = {"<Keyboard>/leftArrow"},
             .Right = {"<Keyboard>/rightArrow"}},
            "<Gamepad>/leftStick", "<Gamepad>/dpad"}};
    InputAction Build{this, "Build", {"<Keyboard>/enter", "<Gamepad>/buttonSouth"}};
    InputAction Erase{this, "Erase", {"<Keyboard>/delete", "<Keyboard>/backspace", "<Gamepad>/buttonWest"}};
    InputAction Turn{this, "Turn", {"<Keyboard>/r", "<Gamepad>/rightStickPress"}};
    InputAction Copy{this, "Copy",
        {Shortcut{"<Keyboard>/leftCtrl", "<Keyboard>/d"}, Shortcut{"<Keyboard>/rightCtrl", "<Keyboard>/d"}}};
    InputAction Undo{this, "Undo",
        {Shortcut{"<Keyboard>/leftCtrl", "<Keyboard>/z"}, Shortcut{"<Keyboard>/rightCtrl", "<Keyboard>/z"},
            "<Gamepad>/leftShoulder"}};
    InputAction Redo{this, "Redo",
        {Shortcut{"<Keyboard>/leftCtrl", "<Keyboard>/y"}, Shortcut{"<Keyboard>/rightCtrl", "<Keyboard>/y"},
            "<Gamepad>/rightShoulder"}};
    InputAction Save{this, "Save",
        {Shortcut{"<Keyboard>/leftCtrl", "<Keyboard>/s"}, Shortcut{"<Keyboard>/rightCtrl", "<Keyboard>/s"}}};

    InputAction Pan{this, "Pan",
        {Directions{.Up = {"<Keyboard>/w"},
             .Down = {"<Keyboard>/s"},
             .Left = {"<Keyboard>/a"},
             .Right = {"<Keyboard>/d"}},
            "<Gamepad>/rightStick"}};
    InputAction ZoomIn{this, "ZoomIn", {"<Keyboard>/equals", "<Gamepad>/rightTrigger"}};
    InputAction ZoomOut{this, "ZoomOut", {"<Keyboard>/minus", "<Gamepad>/leftTrigger"}};

    // Moves the focus to the editor's buttons, and back to the map.
    InputAction SwitchFocusArea{this, "SwitchFocusArea", {"<Keyboard>/tab", "<Gamepad>/buttonNorth"}};
    InputAction Back{this, "Back", {"<Gamepad>/buttonEast"}};  // UIManager handles Escape
};

}  // namespace Orvanta

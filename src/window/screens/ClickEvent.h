#pragma once

namespace Orvanta {

class GameObject;

// The player has clicked a button that isn't `silent`.
struct ClickEvent {
    const GameObject* On = nullptr;  // the button's object, or the closest one around an unnamed button
    int AudioID = 0;                 // the ID of the sound to play; 0 is the usual click
};

}  // namespace Orvanta

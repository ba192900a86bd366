#pragma once

namespace Orvanta {

class GameObject;

// The player has clicked something that answers clicks.
struct ClickEvent {
    const GameObject* On = nullptr;
    int AudioID = 0;  // what it sounds like; 0 is like most
};

}  // namespace Orvanta

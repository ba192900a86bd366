#pragma once

namespace Orvanta {

class GameObject;

// The player has clicked something that answers clicks.
struct ClickNotice {
    const GameObject* On = nullptr;
};

}  // namespace Orvanta

#include "level/objects/groups/Pressable.h"

#include "objects/GameObject.h"
#include "ports/Sounds.h"

namespace Orvanta {

void Pressable::Press(TickTimer end) {
    if (!IsRunning() || !Groups()) return;
    if (!IsPressed() && !std::exchange(_isHeard, true))
        Sounds->Play(_onSound, Object().Position(), SameClipPlayType::MultiPlay);
    Groups()->Press(GetGroup(), end);
}

void Pressable::ChangeGroupEvent(bool isPressed) {
    if (!isPressed && std::exchange(_isHeard, false) && IsRunning())
        Sounds->Play(_offSound, Object().Position(), SameClipPlayType::MultiPlay);
}

}  // namespace Orvanta

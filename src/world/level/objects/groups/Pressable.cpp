#include "level/objects/groups/Pressable.h"

#include "interfaces/Sounds.h"
#include "objects/GameObject.h"

namespace Orvanta {

void Pressable::Press(TickTimer end) {
    if (!IsRunning() || !Groups()) return;
    Hear();
    Groups()->Press(GetGroup(), end);
}

// On a client, the group's new state can arrive before the runner reaches the switch. So the sound is still
// played if the group was pressed a moment ago.
void Pressable::Hear() {
    if (!IsRunning() || (IsPressed() && _news.ExpiredOrNotRunning()) || std::exchange(_isHeard, true)) return;
    Sounds->Play(_onSound, Object().Position(), SameClipPlayType::MultiPlay);
}

void Pressable::ChangeGroupEvent(bool isPressed) {
    _news = TickTimer::FromSeconds(0.2f);
    if (!isPressed && std::exchange(_isHeard, false) && IsRunning())
        Sounds->Play(_offSound, Object().Position(), SameClipPlayType::MultiPlay);
}

}  // namespace Orvanta

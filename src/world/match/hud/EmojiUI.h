#pragma once

#include <string>

#include "network/PlayerRef.h"
#include "show/Drawn.h"

namespace Orvanta {

enum class EmojiType { Item, HitAction };

// The emoji bubble over a runner, for the window to draw. The bubble pops up at each call of Show, and
// disappears after a while.
class EmojiUI final : public Drawn<EmojiUI> {
public:
    std::string Icon;
    bool IsOnTop = false;  // drawn in front of other bubbles, for the local player's runner
    double ShownAt = -1;   // game time of the last call of Show; negative if there is no bubble

    void Show(std::string icon, bool isOnTop);
    void Clear() { ShownAt = -1; }
};

// Shows an emoji over a runner on all peers.
struct EmojiUISyncEvent {
    Orvanta::PlayerRef PlayerRef;
    Orvanta::EmojiType EmojiType = Orvanta::EmojiType::Item;
    int ItemId = 0;
    int HeroId = 0;

    static void Trigger(Orvanta::PlayerRef player, Orvanta::EmojiType type, int itemId, int heroId);
};

}  // namespace Orvanta

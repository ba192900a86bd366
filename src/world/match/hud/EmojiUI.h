#pragma once

#include <string>

#include "network/PlayerRef.h"
#include "show/Drawn.h"

namespace Orvanta {

enum class EmojiType { Item, HitAction };

// The emoji bubble over a runner, which the window draws. The bubble pops up at each call of Show, and
// disappears after a while.
class EmojiUI final : public Drawn<EmojiUI> {
public:
    static constexpr double Hidden = -1;

    std::string Icon;
    bool IsOnTop = false;     // drawn in front of other bubbles, for the local player's runner
    double ShownAt = Hidden;  // game time of the last call of Show, or Hidden if there is no bubble

    void Show(std::string icon, bool isOnTop);
    void Clear() { ShownAt = Hidden; }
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

#pragma once

#include <string>

#include "network/PlayerRef.h"
#include "show/Drawn.h"

namespace Orvanta {

enum class EmojiType { Item, HitAction };

// The bubble over a runner, as it is to be drawn. It pops up anew each time and goes by itself.
class EmojiUI final : public Drawn<EmojiUI> {
public:
    std::string Icon;
    bool IsOnTop = false;  // of the others', for one's own runner
    double ShownAt = -1;   // in the game's time; below 0 is not

    void Show(std::string icon, bool isOnTop);
    void Clear() { ShownAt = -1; }
};

// Asks for an emoji over a runner, on every peer.
struct EmojiUISyncEvent {
    Orvanta::PlayerRef PlayerRef;
    Orvanta::EmojiType EmojiType = Orvanta::EmojiType::Item;
    int ItemId = 0;
    int HeroId = 0;

    static void Trigger(Orvanta::PlayerRef player, Orvanta::EmojiType type, int itemId, int heroId);
};

}  // namespace Orvanta

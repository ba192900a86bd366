/*
 * Stores what an emoji bubble shows and when it appeared, and posts the event that requests an
 * emoji on all peers.
 */
#include "match/hud/EmojiUI.h"

#include "core/Clock.h"
#include "events/EventBus.h"

namespace Orvanta {

REGISTER_COMPONENT(EmojiUI)

void EmojiUI::Show(std::string icon, bool isOnTop) {
    Icon = std::move(icon);
    IsOnTop = isOnTop;
    ShownAt = Time().Now();
}

void EmojiUISyncEvent::Trigger(Orvanta::PlayerRef player, Orvanta::EmojiType type, int itemId, int heroId) {
    Post(EmojiUISyncEvent{player, type, itemId, heroId});
}

}  // namespace Orvanta

/*
 * Turns an emoji event into replicated state, and a change of that state into an emoji over a
 * runner. The event handler only writes the state; the change callback looks up the runner and
 * makes it show the emoji.
 */
#include "match/hud/EmojiUI.h"
#include "match/players/AgentManager.h"
#include "network/NetworkBehaviour.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// The latest emoji, and the player over whose runner all peers show it.
struct EmojiData {
    Orvanta::PlayerRef PlayerRef;
    int ItemId = 0;
    int HeroId = 0;
    Orvanta::EmojiType EmojiType = Orvanta::EmojiType::Item;

    // Compares all four fields, so the same emoji for another player counts as different data.
    friend bool operator==(const EmojiData&, const EmojiData&) = default;
};

// Replicates emojis, so that all peers show them.
class EmojiUISyncManager final : public NetworkBehaviour, Listener<EmojiUISyncEvent> {
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const EmojiUISyncEvent& event) override;
    void OnEmojiChanged();

    Replicated<EmojiData> _emojiData{this, "EmojiData", &EmojiUISyncManager::OnEmojiChanged};
};
REGISTER_COMPONENT(EmojiUISyncManager)

void EmojiUISyncManager::OnEvent(const EmojiUISyncEvent& event) {
    // Listening follows OnEnabled and not the spawn, so an event can arrive while there is no
    // replicated state to write; it is dropped.
    if (!IsSpawned()) return;
    _emojiData = EmojiData{.PlayerRef = event.PlayerRef,
        .ItemId = event.ItemId,
        .HeroId = event.HeroId,
        .EmojiType = event.EmojiType};
}

void EmojiUISyncManager::OnEmojiChanged() {
    const EmojiData emoji = _emojiData;
    OVHeroController* runner = AgentManager::Get(emoji.PlayerRef);
    // The default data has both ids at 0 and shows nothing. A HeroId above 0 is enough to pass,
    // but only ItemId is handed on, which may then be 0.
    if (runner && (emoji.ItemId > 0 || emoji.HeroId > 0)) runner->ActiveEmoji(emoji.EmojiType, emoji.ItemId);
}

}  // namespace Orvanta

/*
 * Draws a health bar for each HpBarUI and a bubble for each EmojiUI. When a frame ends, OverheadUI
 * hands the current lists to two ViewPerObject members, which pair the objects with views and call
 * Show on them. The views remember what they showed last, so a number, an icon or an animation is
 * only renewed when it changes, while position and scale follow the object.
 */
#include <cmath>

#include "app/GameWindow.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "hud/level/OnScreen.h"
#include "hud/level/ViewPerObject.h"
#include "match/hud/EmojiUI.h"
#include "match/hud/HpBarUI.h"
#include "presentation/AtlasManager.h"
#include "presentation/IBaseUI.h"
#include "simulation/OV.h"

namespace Orvanta {

namespace {

// The health bar above a runner or a creature.
class OverheadHealth final : public View {
public:
    void Show(const HpBarUI& health) {
        const OnScreen onScreen(health.Object().Position());
        Self().SetScreenPoint(onScreen.Point);
        Self().SetScale(onScreen.Scale);
        _hpBar.SetSetting("healthFraction", health.HpFraction);
        _hpBar.SetSetting("own", health.IsMyHero);
        Self().SetSetting("z", health.IsMyHero);  // draws the own health bar above the others
        const int hp = int(std::nearbyint(health.Hp));
        // The remembered value starts at -1, so the first call writes the number even if the
        // health is 0. Later, a change from 99.6 to 99.8 keeps the text 100, although the bar
        // itself still moves.
        if (_shownHp == hp) return;
        _shownHp = hp;
        _textIndicator.Set(Format("{0}", hp));
    }

private:
    Widget _hpBar;
    Text _textIndicator;
    BIND(_hpBar, _textIndicator)
    int _shownHp = -1;
};
REGISTER_COMPONENT(OverheadHealth)

// The emoji bubble in front of a runner's head.
class OverheadEmoji final : public View {
public:
    void Show(const EmojiUI& emoji) {
        // The time identifies an emoji, so showing the same icon again restarts the bubble.
        const bool isNew = _shownAt != emoji.ShownAt;
        // Stored before the check for Hidden, so that the next emoji counts as new after the
        // bubble was hidden.
        _shownAt = emoji.ShownAt;
        if (emoji.ShownAt == EmojiUI::Hidden) return Self().SetActive(false);
        if (isNew) {
            _iconImg.Set(AtlasManager::GetSprite(emoji.Icon));
            Self().SetActive(true);
            Self().Play("Pop");
        }
        // The handler of "Gone" switches the view off while the emoji may still have the same
        // ShownAt. The bubble then stays hidden until a different time arrives.
        const bool hasFaded = !Self().ActiveSelf();
        if (hasFaded) return;
        const bool facesLeft = emoji.Object().Forward().x < 0;
        const OnScreen onScreen(emoji.Object().Position() + Vector3{facesLeft ? -1.5f : 1.5f, 0.3f});
        Self().SetScreenPoint(onScreen.Point);
        Self().SetScale(onScreen.Scale);
        Self().SetSetting("mirrored", facesLeft);
        Self().SetSetting("z", emoji.IsOnTop);
    }

private:
    void OnCreated() override {
        Self().When("Gone", [this] { Self().SetActive(false); });
    }

    Image _iconImg;
    BIND(_iconImg)
    double _shownAt = EmojiUI::Hidden;
};
REGISTER_COMPONENT(OverheadEmoji)

// Shows health bars and emojis above runners and creatures.
class OverheadUI final : public IBaseUI, Listener<FrameEndedEvent> {
    bool IsAlwaysThere() const override { return true; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const FrameEndedEvent&) override {
        std::vector<HpBarUI*> healthBars;
        // Once the race is decided, the list stays empty and the health bars disappear, but emojis
        // are still shown.
        if (!IsDecided(OV::CurrentPhase())) healthBars = HpBarUI::All();
        // Generic, so that it serves both kinds of view through their own Show.
        const auto show = [](auto& view, const auto& object) { view.Show(object); };
        _healthBars.Update(healthBars, Self(), show);
        _emojis.Update(EmojiUI::All(), Self(), show);
    }

    ViewPerObject<OverheadHealth, HpBarUI> _healthBars;
    ViewPerObject<OverheadEmoji, EmojiUI> _emojis;
};
REGISTER_COMPONENT(OverheadUI)

}  // namespace

}  // namespace Orvanta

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
        const OnScreen seen(health.Object().Position());
        Self().SetScreenPoint(seen.Point);
        Self().SetScale(seen.Scale);
        _hpBar.SetSetting("share", health.HpFraction);
        _hpBar.SetSetting("own", health.IsMyHero);
        Self().SetSetting("z", health.IsMyHero);
        const int hp = int(std::nearbyint(health.Hp));
        if (_hp == hp) return;
        _hp = hp;
        _textIndicator.Set(Format("{0}", hp));
    }

private:
    Widget _hpBar;
    Text _textIndicator;
    BIND(_hpBar, _textIndicator)
    int _hp = -1;
};
REGISTER_COMPONENT(OverheadHealth)

// The emoji bubble in front of a runner's head.
class OverheadEmoji final : public View {
public:
    void Show(const EmojiUI& emoji) {
        const bool pops = std::exchange(_shownAt, emoji.ShownAt) != emoji.ShownAt;
        if (emoji.ShownAt < 0) return Self().SetActive(false);
        if (pops) {
            _iconImg.Set(AtlasManager::GetSprite(emoji.Icon));
            Self().SetActive(true);
            Self().Play("Pop");
        }
        if (!Self().ActiveSelf()) return;
        const bool looksLeft = emoji.Object().Forward().x < 0;
        const OnScreen seen(emoji.Object().Position() + Vector3{looksLeft ? -1.5f : 1.5f, 0.3f});
        Self().SetScreenPoint(seen.Point);
        Self().SetScale(seen.Scale);
        Self().SetSetting("mirrored", looksLeft);
        Self().SetSetting("z", emoji.IsOnTop);
    }

private:
    void OnCreated() override {
        Self().When("Gone", [this] { Self().SetActive(false); });
    }

    Image _iconImg;
    BIND(_iconImg)
    double _shownAt = -1;
};
REGISTER_COMPONENT(OverheadEmoji)

// Shows health bars and emojis above runners and creatures.
class OverheadUI final : public IBaseUI, Listener<FrameEndedEvent> {
    bool IsAlwaysThere() const override { return true; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const FrameEndedEvent&) override {
        _health.Update(IsDecided(OV::CurrentPhase()) ? std::vector<HpBarUI*>() : HpBarUI::All(), Self(),
            [](auto& look, const auto& health) { look.Show(health); });
        _emojis.Update(EmojiUI::All(), Self(), [](auto& look, const auto& emoji) { look.Show(emoji); });
    }

    ViewPerObject<OverheadHealth, HpBarUI> _health;
    ViewPerObject<OverheadEmoji, EmojiUI> _emojis;
};
REGISTER_COMPONENT(OverheadUI)

}  // namespace

}  // namespace Orvanta

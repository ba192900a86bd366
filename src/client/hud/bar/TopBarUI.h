#pragma once

#include "hud/bar/LifeIndicator.h"
#include "hud/bar/RacePositionUI.h"
#include "hud/bar/SuperCoinIndicator.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The bar at the top of a race's screen: runners, lives, super coins and the menu button.
class TopBarUI final : public IBaseUI, Listener<TobBarUIEvent> {
public:
    const RacePositionUI& RacePosition() const { return *_racePositionUI; }

private:
    bool IsAlwaysThere() const override { return true; }
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnEvent(const TobBarUIEvent& event) override;
    void OnSettingClicked();

    Widget _canvas;
    Button _buttonSetting;
    Ref<RacePositionUI> _racePositionUI;
    Ref<LifeIndicator> _lives;
    Ref<SuperCoinIndicator> _superCoins;
    BIND(_canvas, _buttonSetting, _racePositionUI, _lives, _superCoins)
};

}  // namespace Orvanta

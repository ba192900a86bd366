#pragma once

#include "lobby/levels/LevelRewardUI.h"

namespace Orvanta {

// How well the player knows a runner, and what that brings. A second pull at an end of the track leads to the next runner.
class MasteryLevelRewardUI final : public LevelRewardUI {
public:
    static void Open(int heroId);

private:
    void OnCreated() override;
    LevelReward GetLevelReward() const override;
    void ShowNeighbour(int away);
    void ShowHero() const;

    int _selectedHeroId = 0;

    Text _textHeroName;
    Image _imgHeroBanner;
    BIND(_textHeroName, _imgHeroBanner)
};

}  // namespace Orvanta

#pragma once

#include "lobby/levels/LevelRewardUI.h"

namespace Orvanta {

// How well the player knows a runner, and what that brings.
class MasteryLevelRewardUI final : public LevelRewardUI {
public:
    static void Open(int heroId);

private:
    LevelReward GetLevelReward() const override;
    void ShowHero() const;

    int _selectedHeroId = 0;

    Text _textHeroName;
    Image _imgHeroBanner;
    BIND(_textHeroName, _imgHeroBanner)
};

}  // namespace Orvanta

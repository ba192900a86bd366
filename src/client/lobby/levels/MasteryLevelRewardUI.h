#pragma once

#include "lobby/levels/LevelRewardUI.h"

namespace Orvanta {

// Shows the mastery levels of a runner with their rewards. Dragging the track beyond an end twice shows the
// next runner.
class MasteryLevelRewardUI final : public LevelRewardUI {
public:
    static void Open(int heroId);

private:
    void OnCreated() override;
    RewardTrack GetRewardTrack() const override;
    void ShowNeighbourRunner(int offset);
    void ShowHero() const;

    int _selectedHeroId = 0;

    Text _textHeroName;
    Image _imgHeroBanner;
    BIND(_textHeroName, _imgHeroBanner)
};

}  // namespace Orvanta

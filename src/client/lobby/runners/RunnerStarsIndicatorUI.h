#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// It shines brighter with each of its grades; 0 is none.
class RunnerStarUI final : public View {
public:
    void Active(int grade) const;
    void Blink(int grade) const;  // it could have that one next
    void RankUp(int grade) const;
    void Empty() const { Active(0); }

private:
    bool Has(int grade) const;
};

// A runner's level, spread over some stars: each level adds a grade to the next of them.
class RunnerStarsIndicatorUI final : public View {
public:
    void ShowCurrentStars(int heroLevel) const;
    void BlinkNextStar(int currentHeroLevel) const;
    void ShowRankUpStars(int upgradeLevel) const;

private:
    int StarCount() const { return int(_runnerStars.size()); }

    std::vector<Ref<RunnerStarUI>> _runnerStars;
    BIND(_runnerStars)
};

}  // namespace Orvanta

#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// A star whose colour shows its grade. Grade 0 is an empty star.
class RunnerStarUI final : public View {
public:
    void Active(int grade) const;
    void Blink(int grade) const;  // shows that the star can reach this grade next
    void RankUp(int grade) const;
    void Empty() const { Active(0); }

private:
    bool Has(int grade) const;
};

// Shows a runner's level as the grades of several stars. Each level raises the grade of the next star by 1.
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

#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// A star whose colour shows its grade. Grade 0 is an empty star.
class RunnerStarUI final : public View {
public:
    void Active(int grade) const;  // shows the grade
    void Blink(int grade) const;   // shows that the star can reach this grade next
    void RankUp(int grade) const;  // shows the grade, with an animation
    void Empty() const { Active(0); }

private:
    bool HasColorFor(int grade) const;
};

// Shows a runner's level as the grades of several stars. Each level raises the grade of one star by 1, in
// turn from the first star to the last.
class RunnerStarsIndicatorUI final : public View {
public:
    void ShowCurrentStars(int heroLevel) const;
    void BlinkNextStar(int currentHeroLevel) const;
    void ShowRankUpStars(int upgradeLevel) const;

private:
    int StarCount() const { return int(_runnerStars.size()); }
    int StarRaisedBy(int heroLevel) const;
    int GradeOf(int starIndex, int heroLevel) const;

    std::vector<Ref<RunnerStarUI>> _runnerStars;
    BIND(_runnerStars)
};

}  // namespace Orvanta

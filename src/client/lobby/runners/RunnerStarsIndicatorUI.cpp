#include "lobby/runners/RunnerStarsIndicatorUI.h"

namespace Orvanta {

REGISTER_COMPONENT(RunnerStarUI)
REGISTER_COMPONENT(RunnerStarsIndicatorUI)

bool RunnerStarUI::HasColorFor(int grade) const {
    return grade > 0 && grade <= std::stoi(Self().Setting("grades"));
}

void RunnerStarUI::Active(int grade) const {
    Self().SetSetting("grade", grade);
    Self().SetSetting("next", 0);
}

void RunnerStarUI::Blink(int grade) const {
    if (!HasColorFor(grade)) return Empty();
    Self().SetSetting("next", grade);
}

void RunnerStarUI::RankUp(int grade) const {
    if (!HasColorFor(grade)) return Empty();
    Active(grade);
    Self().Play("RankUp");
}

// Returns the index of the star whose grade this level has raised. Level 1 raises the first star.
int RunnerStarsIndicatorUI::StarRaisedBy(int heroLevel) const {
    return (heroLevel - 1) % StarCount();
}

// With 5 stars, a runner of level 7 has 2 stars of grade 2, and 3 of grade 1.
int RunnerStarsIndicatorUI::GradeOf(int starIndex, int heroLevel) const {
    const int gradeOfAllStars = heroLevel / StarCount();
    const int higherStarCount = heroLevel % StarCount();
    return starIndex < higherStarCount ? gradeOfAllStars + 1 : gradeOfAllStars;
}

void RunnerStarsIndicatorUI::ShowCurrentStars(int heroLevel) const {
    for (int star = 0; star < StarCount(); ++star)
        _runnerStars[size_t(star)]->Active(GradeOf(star, heroLevel));
}

void RunnerStarsIndicatorUI::BlinkNextStar(int currentHeroLevel) const {
    const int nextLevel = currentHeroLevel + 1;
    const int star = StarRaisedBy(nextLevel);
    _runnerStars[size_t(star)]->Blink(GradeOf(star, nextLevel));
}

void RunnerStarsIndicatorUI::ShowRankUpStars(int upgradeLevel) const {
    const int star = StarRaisedBy(upgradeLevel);
    _runnerStars[size_t(star)]->RankUp(GradeOf(star, upgradeLevel));
}

}  // namespace Orvanta

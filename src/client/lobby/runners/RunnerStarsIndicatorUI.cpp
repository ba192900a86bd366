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

// Each level raises the grade of one star. Returns the index of the star that this level raises, such as 0
// for level 1.
int RunnerStarsIndicatorUI::StarRaisedBy(int heroLevel) const {
    return (heroLevel - 1) % StarCount();
}

// Returns the grade of a star at this level. For example, if there are 5 stars, the first 2 of them have
// grade 2 at level 7, and the other 3 have grade 1.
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

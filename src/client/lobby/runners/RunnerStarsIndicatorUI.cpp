#include "lobby/runners/RunnerStarsIndicatorUI.h"

namespace Orvanta {

REGISTER_COMPONENT(RunnerStarUI)
REGISTER_COMPONENT(RunnerStarsIndicatorUI)

bool RunnerStarUI::Has(int grade) const {
    return grade > 0 && grade <= std::stoi(Self().Setting("grades"));
}

void RunnerStarUI::Active(int grade) const {
    Self().SetSetting("grade", grade);
    Self().SetSetting("next", 0);
}

void RunnerStarUI::Blink(int grade) const {
    if (!Has(grade)) return Empty();
    Self().SetSetting("next", grade);
}

void RunnerStarUI::RankUp(int grade) const {
    if (!Has(grade)) return Empty();
    Active(grade);
    Self().Play("RankUp");
}

void RunnerStarsIndicatorUI::ShowCurrentStars(int heroLevel) const {
    for (int i = 0; i < StarCount(); ++i)
        _runnerStars[size_t(i)]->Active(heroLevel / StarCount() + (i < heroLevel % StarCount() ? 1 : 0));
}

void RunnerStarsIndicatorUI::BlinkNextStar(int currentHeroLevel) const {
    _runnerStars[size_t(currentHeroLevel % StarCount())]->Blink(currentHeroLevel / StarCount() + 1);
}

void RunnerStarsIndicatorUI::ShowRankUpStars(int upgradeLevel) const {
    const int previousLevel = upgradeLevel - 1;
    _runnerStars[size_t(previousLevel % StarCount())]->RankUp(previousLevel / StarCount() + 1);
}

}  // namespace Orvanta

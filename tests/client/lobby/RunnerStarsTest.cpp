/*
 * Checks how a level is spread over five stars: each level raises one star by a grade, from left
 * to right, and the star that the next level would raise blinks in its new grade.
 */
#include "lobby/runners/RunnerStarsIndicatorUI.h"
#include "support/TestWindow.h"

namespace Orvanta {
namespace {

class RunnerStars : public TestWindow {
protected:
    std::string Read(const char* setting) const {
        std::string all;
        for (const RunnerStarUI* star : stars.Object().GetAll<RunnerStarUI>())
            all += star->Self().Setting(setting);
        return all;
    }
    const RunnerStarsIndicatorUI& stars = View::Create<RunnerStarsIndicatorUI>();
};

TEST_F(RunnerStars, ShowTheLevelAndBlinkForTheNext) {
    // Level 7 is one full round and two more stars, thus 22111, and the third star blinks with
    // grade 2.
    const struct {
        int level;
        const char *grades, *blinks;
    } cases[] = {{0, "00000", "10000"}, {5, "11111", "20000"}, {7, "22111", "00200"}, {20, "44444", "00000"}};
    for (const auto& c : cases) {
        stars.ShowCurrentStars(c.level);
        EXPECT_EQ(Read("grade"), c.grades) << c.level;
        stars.BlinkNextStar(c.level);
        EXPECT_EQ(Read("next"), c.blinks) << c.level;
    }
    stars.ShowCurrentStars(4);
    stars.ShowRankUpStars(5);
    EXPECT_EQ(Read("grade"), "11111");
}

}  // namespace
}  // namespace Orvanta

/*
 * Tests how SelectHero changes who runs and in what skin, and which choices it refuses.
 */
#include "TestAccount.h"
#include "calls/Hero.h"
#include "rules/Collection.h"

namespace Orvanta::Backend {
namespace {

TEST_F(AccountTest, RunnersAreChosenAndDressed) {
    GiveRunnerCards(kim.State, 2, 1000);
    GiveSkin(kim.State, 202);
    GiveSkin(kim.State, 302);  // of a runner whom Kim doesn't have
    // The cases build on each other, so their order matters. The first dresses runner 2 in 202
    // while 1 goes on running in 101; the second sends 2 out; the third then shows at once, as 2
    // is running.
    const struct {
        const char *Hero, *Skin;
        bool SkinOnly, IsGranted;
        const char* Races;  // who does afterwards, and in what
    } cases[] = {
        {"2", "202", true, true, "1 in 101"},
        {"2", "202", false, true, "2 in 202"},
        {"2", "201", true, true, "2 in 201"},
        {"2", "102", false, false, "2 in 201"},
        {"3", "302", false, false, "2 in 201"},
        {"1", "101", false, true, "1 in 101"},
        {"", "", false, false, "1 in 101"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(Format("{0} in {1}", c.Hero, c.Skin));
        Frontend::SelectHeroRequest request;
        request.set_heroid(c.Hero);
        request.set_skinid(c.Skin);
        request.set_skinonly(c.SkinOnly);
        EXPECT_NE(kim.IsRefused(Calls::Hero::SelectHero, request), c.IsGranted);
        EXPECT_EQ(Format("{0} in {1}", kim.State.selectedheroid(), kim.State.selectedskinid()), c.Races);
        const Commons::HeroEntry* runner = c.IsGranted ? FindRunner(kim.State, c.Hero) : nullptr;
        // After a refusal there is no runner to look at, and c.Skin is compared with itself.
        EXPECT_EQ(runner ? runner->selectedskinid() : c.Skin, c.Skin);
    }
}

}  // namespace
}  // namespace Orvanta::Backend

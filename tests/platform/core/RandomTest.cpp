/*
 * Checks that random numbers follow a fixed sequence, keep to their ranges and are spread evenly,
 * and that drawing for the display leaves the rules' sequence alone. It also checks that Guids
 * differ and how they are written.
 */
#include "core/Random.h"

#include <gtest/gtest.h>

#include "core/GameInstance.h"
#include "core/Guid.h"

namespace Orvanta {
namespace {

// If this test fails, recorded matches can't be replayed correctly.
TEST(RandomNumbers, AreTheSameOnEveryMachine) {
    Random known(1234567);  // the first numbers that the algorithm's authors have published
    EXPECT_EQ(known.Next(), 6457827717110365317u);
    EXPECT_EQ(known.Next(), 3203168211198807973u);

    // Each draw advances the same state, so adding, removing or reordering calls here changes the
    // results expected after them.
    Random random(2024);
    std::vector<int> drawn;
    for (int i = 0; i < 6; ++i) drawn.push_back(random.Int(0, 100));
    EXPECT_EQ(drawn, (std::vector{62, 9, 29, 11, 83, 55}));
    // Compared exactly, because even a difference in the last bit would let two machines drift
    // apart.
    EXPECT_EQ(random.Float(-5, 5), -3.63246393f);
    EXPECT_EQ(random.InCircle(3), (Vector2{0.578065038f, -1.98688602f}));
    EXPECT_EQ(random.OnCircle(3), (Vector2{-2.65553784f, -1.39575005f}));
    std::vector<int> deck{1, 2, 3, 4, 5};
    random.Shuffle(deck);
    EXPECT_EQ(deck, (std::vector{3, 1, 2, 4, 5}));
}

TEST(RandomNumbers, StayInTheirRangeAndReachAllOfIt) {
    Random random(7);
    std::array<int, 6> faces{};
    std::array<int, 4> quarters{};
    int quarterChances = 0, always = 0, never = 0;
    for (int i = 0; i < 60'000; ++i) {
        // The upper limit is exclusive: -2 to 3 become the indices 0 to 5. Anything else makes
        // at() throw.
        ++faces.at(size_t(random.Int(-2, 4) + 2));
        quarterChances += random.Chance(0.25f);
        always += random.Chance(1);
        never += random.Chance(0);
        const Vector2 inside = random.InCircle(2);
        ASSERT_LE(inside.Length(), 2.0001f);
        // The signs choose the quarter: (1, -1) counts for index 1, (-1, 1) for index 2.
        ++quarters[size_t((inside.x > 0) + 2 * (inside.y > 0))];
        ASSERT_NEAR(random.OnCircle(2).Length(), 2, 1e-5);
    }
    // 60,000 draws over 6 faces give 10,000 each. The tolerance is over four standard deviations
    // of about 91.
    for (const int face : faces) EXPECT_NEAR(face, 10'000, 400);
    for (const int quarter : quarters) EXPECT_NEAR(quarter, 15'000, 500);
    EXPECT_NEAR(quarterChances, 15'000, 500);
    EXPECT_EQ(always, 60'000);
    EXPECT_EQ(never, 0);
    EXPECT_EQ(random.Int(5, 5), 5);
    // An empty or reversed range gives its lower limit.
    EXPECT_EQ(random.Int(5, 1), 5);
    // The width of this range doesn't fit into an int.
    EXPECT_LT(random.Int(INT32_MIN, INT32_MAX), INT32_MAX);
    const std::vector<int> nothing;
    EXPECT_THROW(random.Pick(nothing), std::out_of_range);
}

TEST(RandomNumbers, ForTheDisplayDontAdvanceThoseForTheRules) {
    GameInstance watched, headless;
    std::vector<uint64_t> drawn;
    for (GameInstance* instance : {&watched, &headless}) {
        const GameInstance::Scope scope(*instance);
        RulesRandom() = Random(11);
        // Only one instance draws for its display; the first number for the rules must still be
        // equal in both.
        if (instance == &watched) LocalRandom().Next();
        drawn.push_back(RulesRandom().Next());
    }
    EXPECT_EQ(drawn[0], drawn[1]);
}

TEST(Guids, AreUniqueAndWrittenInFiveGroups) {
    EXPECT_TRUE(Guid().Empty());
    const Guid one = Guid::New(), other = Guid::New();
    EXPECT_FALSE(one.Empty());
    EXPECT_NE(one, other);
    // The first number fills the first three groups and the second one the other two, with leading
    // zeros kept.
    EXPECT_EQ(ToText(Guid{0x0123456789abcdef, 0x00000000000000ff}), "01234567-89ab-cdef-0000-0000000000ff");
}

}  // namespace
}  // namespace Orvanta

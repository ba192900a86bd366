#include "lobby/puzzle/PuzzleCountdown.h"

#include "account/ScriptedAccount.h"

namespace Orvanta {
namespace {

TEST_F(ScriptedAccount, AsksForAnotherPuzzleInTimeHoweverWrongTheClockIs) {
    constexpr double day = 24 * 60 * 60;
    const DateTime begun = Time().UtcNow();
    const struct {
        const char* clock;
        double left, jump;  // seconds until the next puzzle, and by which the clock jumps after 50 seconds
        int lasts;
    } cases[] = {
        {"is right", 100, 0, 100},
        {"is ahead", -day, 0, 30},
        {"is set back", 100, -day, 51},
        {"is put forward", day, day, 51},
    };
    for (const auto& c : cases) {
        Time().Drive(begun);
        Client().DailyPuzzleExpirationTime = begun.AddSeconds(c.left);
        double least = day;
        const Routine stay = CountDownToNextPuzzle([&least](double left) { least = std::min(least, left); });
        int seconds = 0;
        for (; !stay.Done() && seconds < 200; ++seconds) {
            if (seconds == 50) Time().Drive(begun.AddSeconds(seconds + c.jump));
            RunFrame(1);
        }
        EXPECT_NEAR(seconds, c.lasts, 2) << c.clock;
        EXPECT_GE(least, 0) << c.clock;
    }
}

}  // namespace
}  // namespace Orvanta

#include "core/Clock.h"
#include "core/Text.h"
#include "match/players/PlayerManager.h"
#include "screens/Widgets.h"
#include "tasks/Routine.h"
#include "tasks/Waits.h"

namespace Orvanta {

// Shows the frame rate and, if there are several players, the round-trip time of each.
class OVFPSCounter final : public Component {
    void OnEnabled() override { Count(); }
    void OnDisabled() override { StopRoutines(*this); }
    Routine Count();
};
REGISTER_COMPONENT(OVFPSCounter)

// Returns a line with the round-trip time of each player who isn't a bot.
static std::string RoundTripTimesOf(const std::vector<Participant*>& players) {
    std::string lines;
    for (const Participant* player : players)
        if (!player->IsBot())
            lines += Format("\n[P{0}] {1:F0} ms", player->GetPlayerRef().Id(), player->Rtt.Get());
    return lines;
}

Routine OVFPSCounter::Count() {
    constexpr double period = 0.5;  // seconds
    for (;;) {
        const int64_t firstFrame = Time().FrameCount();
        const double start = Time().UnscaledNow();
        co_await UnscaledDelay(period);
        const int64_t frameCount = Time().FrameCount() - firstFrame;
        const double framesPerSecond = double(frameCount) / (Time().UnscaledNow() - start);
        std::string text = Format("{0:F0}FPS", framesPerSecond);
        const std::vector<Participant*> players = PlayerManager::ActivePlayers();
        if (players.size() > 1) text += RoundTripTimesOf(players);
        Text(Object()).Set(text);
    }
}

}  // namespace Orvanta

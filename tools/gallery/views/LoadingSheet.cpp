/*
 * Enters a room in single mode for the match type that a subclass passes in, fills it with bots
 * and then shows the loading screen at 64 percent. The steps depend on each other: bots are added
 * only after the entry task has finished, and the progress event is sent once the screen exists.
 */
#include <nlohmann/json.hpp>

#include "match/launch/GameLauncher.h"
#include "network/NetworkRunner.h"
#include "presentation/loading/LoadingUI.h"

namespace Orvanta {

namespace {

// The loading screen for a type of match. The network session is closed together with the sheet.
class LoadingSheet : public Screen {
protected:
    explicit LoadingSheet(MatchType match) : _match(match) {}

private:
    void OnStarted() override { Show(); }
    Routine Show() {
        const NetworkRoomInfo room{
            .MapCreatorId = "Orvanta", .MapCreatorTag = "Orvanta", .MapName = "Harbour", .MatchType = _match};
        const Task<bool> entry = GameLauncher::Instance().OnEnterRoom(room, SessionMode::Single);
        co_await entry;
        GameLauncher::Instance().FillUpWithBots();
        IBaseUI& screen = View::Create<LoadingUI>(&Object());
        screen.Show({{"scene", "Level"}});
        SceneProgressEvent::Trigger("64%", 0.64f);
    }
    void OnDestroyed() override {
        // There may be no session, for example when the sheet is closed before one was made, so
        // the pointer is tested first.
        if (NetworkRunner* session = NetworkRunner::Current()) session->Object().DestroyNow();
    }

    MatchType _match;
};

class LoadingRaceSheet final : public LoadingSheet {
public:
    LoadingRaceSheet() : LoadingSheet(MatchType::HostJoin) {}
};
class LoadingTipSheet final : public LoadingSheet {
public:
    LoadingTipSheet() : LoadingSheet(MatchType::TimeAttack) {}
};
class LoadingChallengeSheet final : public LoadingSheet {
public:
    LoadingChallengeSheet() : LoadingSheet(MatchType::ChallengeHard) {}
};
REGISTER_COMPONENT(LoadingChallengeSheet)
REGISTER_COMPONENT(LoadingRaceSheet)
REGISTER_COMPONENT(LoadingTipSheet)

}  // namespace

}  // namespace Orvanta

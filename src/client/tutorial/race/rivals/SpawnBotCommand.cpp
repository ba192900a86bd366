#include <nlohmann/json.hpp>

#include "agents/bots/BotDataGenerator.h"
#include "interfaces/Screens.h"
#include "simulation/OV.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Lets rivals join at the end of the lessons, and starts a race against them. The loading screen shows the
// rivals until the race begins.
class SpawnBotCommand final : public LongTutorialAction {
    void Cancel() override {
        TutorialCommand::Cancel();
        CloseLoadingScreen();
    }

    Task<> Do() override {
        constexpr double minDisplayTime = 2.5;  // seconds, enough to read the rivals' names
        const CancelToken cancel = WhileExecuted();
        BotDataGenerator::Instance().MakeTutorialBot(_botGenerateData);
        Screens->Open("LoadingUI", {{"scene", "Level"}});
        _isLoadingScreenOpen = true;
        OV::GamePhaseManager->Get()->ChangeState(GamePhase::RoundResult);
        const Task<> display = UnscaledDelay(minDisplayTime, cancel);
        co_await Until([] { return OV::CurrentPhase() == GamePhase::Countdown; }, cancel);
        co_await display;
        CloseLoadingScreen();
    }
    void CloseLoadingScreen() {
        if (_isLoadingScreenOpen) Screens->Close("LoadingUI");
        _isLoadingScreenOpen = false;
    }

    std::vector<BotGenerateData> _botGenerateData;
    TEMPLATE_FIELDS(_botGenerateData)
    bool _isLoadingScreenOpen = false;
};
REGISTER_COMPONENT(SpawnBotCommand)

}  // namespace Orvanta

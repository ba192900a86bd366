#include <nlohmann/json.hpp>

#include "agents/bots/BotDataGenerator.h"
#include "interfaces/Screens.h"
#include "simulation/OV.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Ends the lessons: rivals join, and a race begins for all of them at the start. Meanwhile, the loading
// screen shows the rivals.
class SpawnBotCommand final : public LongTutorialAction {
    void Cancel() override {
        TutorialCommand::Cancel();
        Uncover();
    }

    Task<> Do() override {
        constexpr double longestLook = 2.5;  // seconds, enough to read the rivals' names
        const CancelToken cancel = WhileExecuted();
        BotDataGenerator::Instance().MakeTutorialBot(_botGenerateData);
        Screens->Open("LoadingUI", {{"scene", "Level"}});
        _isCovered = true;
        OV::GamePhaseManager->Get()->ChangeState(GamePhase::RoundResult);
        const Task<> look = UnscaledDelay(longestLook, cancel);
        co_await Until([] { return OV::CurrentPhase() == GamePhase::Countdown; }, cancel);
        co_await look;
        Uncover();
    }
    void Uncover() {
        if (std::exchange(_isCovered, false)) Screens->Close("LoadingUI");
    }

    std::vector<BotGenerateData> _botGenerateData;
    TEMPLATE_FIELDS(_botGenerateData)
    bool _isCovered = false;
};
REGISTER_COMPONENT(SpawnBotCommand)

}  // namespace Orvanta

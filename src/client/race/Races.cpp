#include "race/Races.h"

#include <nlohmann/json.hpp>

#include "app/GameWindow.h"
#include "core/Log.h"
#include "data/localization/LocalizationManager.h"
#include "hud/results/RaceResultUI.h"
#include "loop/Pace.h"
#include "scenes/GameSceneManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

// The result's button leads back; where nothing shows a result, he goes at once.
Task<> PlayRace(MatchChoice choice) {
    Screens->Open("LoadingUI", {{"scene", "Level"}});
    try {
        const auto match = PlayMatch(choice);
        co_await match;
        const RaceResultUI* result = HasWindow() ? UIManager::Instance().GetUI<RaceResultUI>() : nullptr;
        const bool isShown = result && result->Self().ActiveSelf();
        if (!isShown && GameSceneManager::IsGameScene(GameSceneManager::NextSceneType()))
            GameSceneManager::SetGameScene(SceneType::LOBBY);
    } catch (const SessionEnded& reason) {
        ConsoleLog(reason.what());
    }
    const auto isBack = [] {
        const SceneType scene = GameSceneManager::CurrentSceneType();
        return scene == SceneType::LOBBY || scene == SceneType::TITLE;
    };
    co_await Until(isBack);
}

// After a race with others he goes on alone; they may not stay. When one can't begin, there is nothing left to do but to say
// so and to end.
static Task<> PlayOn(MatchChoice choice) {
    for (;;) {
        const Task<> race = PlayRace(choice);
        if (race.Failed()) race.Result();  // what was asked for makes no sense, and the program says why
        try {
            co_await race;
        } catch (...) {
            LogCurrentException("The race can't begin");
            Screens->Announce(
                LocalizationManager::Get(LocalizationKey::ERROR_MSG_JOIN_MATCH), AskToEnd, true);
            co_return;
        }
        choice.HostPort = 0;
        choice.Join.clear();
    }
}

Races::Races(const MatchChoice& choice) {
    *_areOn = true;
    if (const Task<> first = PlayOn(choice); first.Failed()) first.Result();  // it can't even begin
}

}  // namespace Orvanta

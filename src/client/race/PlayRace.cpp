#include "race/PlayRace.h"

#include <nlohmann/json.hpp>

#include "app/GameWindow.h"
#include "core/EnumNames.h"
#include "core/Log.h"
#include "events/EventBus.h"
#include "hosted/Analytics.h"
#include "interfaces/Screens.h"
#include "match/GameManager.h"
#include "network/NetworkRunner.h"
#include "scenes/GameSceneManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

// Ends the session of the last match, which can still be open while its result is shown.
static Task<> EndLastSession() {
    const Ref<NetworkRunner> lastSession = NetworkRunner::Current();
    if (HasEnded(lastSession)) co_return;
    if (GameManager::SessionEndsByItself()) {
        const auto hasEnded = [lastSession] { return HasEnded(lastSession); };
        co_await Until(hasEnded);
        co_return;
    }
    constexpr auto nextMatchFollows = GameManager::ShutdownReason_ForSkip;
    const Task<> end = lastSession->Shutdown(nextMatchFollows);
    co_await end;
}

static void LogRaceStart(const MatchChoice& choice, const NetworkRoomInfo& room) {
    if (room.MatchType == MatchType::Stage)
        Analytics::LogEvent("ov_stage_launch_" + Analytics::IdOf(room.MapDocId));
    if (choice.HostPort || !choice.Join.empty())
        Analytics::LogEvent("ov_on_enter_room", {{"level", EnumName(SceneType::IN_GAME)}});
}

static bool IsInLobbyOrAtTitle() {
    const SceneType scene = GameSceneManager::CurrentSceneType();
    return scene == SceneType::LOBBY || scene == SceneType::TITLE;
}

// After a match, the player returns to the lobby with a button of the result screen. This function opens the
// lobby if there is no window, or if the game plays by itself and the session has ended.
static Task<> OpenLobbyWithoutPlayer(bool autoplay) {
    if (HasWindow() && autoplay) {
        constexpr double resultSeconds = 8;
        const Task<> resultShown = UnscaledDelay(resultSeconds);
        co_await resultShown;
    }
    const bool mustOpenLobby = !HasWindow() || (autoplay && HasEnded(NetworkRunner::Current()));
    if (mustOpenLobby && GameSceneManager::IsGameScene(GameSceneManager::NextSceneType()))
        GameSceneManager::SetGameScene(SceneType::LOBBY);
}

// Plays a match, and waits until the player is back in the lobby or at the title.
static Task<> PlayAndReturn(MatchChoice choice) {
    // Without a name, the level can't be loaded. This is checked before the scene changes.
    if (choice.Room && choice.Room->MapName.Empty())
        throw std::runtime_error("Can't start the race: the map has no name");
    const NetworkRoomInfo room = choice.Room.value_or(NetworkRoomInfo());
    Post(RaceChosenEvent{room.MatchType, room.MapDocId});
    LogRaceStart(choice, room);
    const Task<> lastSessionEnd = EndLastSession();
    // In a matched race, the matchmaking screen stays open instead of the loading screen.
    const bool isMatched = choice.Room && !choice.Join.empty();
    if (!isMatched) Screens->Open("LoadingUI", {{"scene", "Level"}});
    co_await lastSessionEnd;
    try {
        const auto match = PlayMatch(choice);
        co_await match;
        const Task<> result = OpenLobbyWithoutPlayer(choice.Autoplay);
        co_await result;
    } catch (const SessionEnded& reason) {
        ConsoleLog(reason.what());
        if (GameSceneManager::CurrentSceneType() == SceneType::LOBBY)
            Screens->Close("LoadingUI");  // the race has ended before it left the lobby
    } catch (...) {
        Screens->Close("LoadingUI");
        throw;
    }
    co_await Until(&IsInLobbyOrAtTitle);
}

static const PerGame<Task<>> latestRace;

Task<> PlayRace(MatchChoice choice) {
    return *latestRace = PlayAndReturn(std::move(choice));
}

bool IsRaceOn() {
    return !latestRace->Done();
}

}  // namespace Orvanta

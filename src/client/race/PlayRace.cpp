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
    constexpr ShutdownReason nextMatchFollows = GameManager::ShutdownReason_ForSkip;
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

// Opens the lobby after a match. Called if the game plays by itself, because nobody then presses the button
// on the result screen. If the game has a window, the result stays visible for some seconds first.
static Task<> ReturnToLobby() {
    if (HasWindow()) {
        constexpr double resultSeconds = 8;
        const Task<> resultShown = UnscaledDelay(resultSeconds);
        co_await resultShown;
        // PlayMatch has already ended the last match's session, so an open session belongs to the next match.
        const bool hasNextMatchBegun = !HasEnded(NetworkRunner::Current());
        if (hasNextMatchBegun) co_return;
    }
    const bool isStillInMatch = GameSceneManager::IsGameScene(GameSceneManager::NextOrCurrentSceneType());
    if (isStillInMatch) GameSceneManager::SetGameScene(SceneType::LOBBY);
}

// Opens the loading screen, and waits until the session of the last match has ended.
static Task<> PrepareMatch(const MatchChoice& choice) {
    // The level is loaded by the map's name. If there is none, fail now, before the scene changes.
    if (choice.Room && choice.Room->MapName.Empty())
        throw std::runtime_error("Can't start the race: the map has no name");
    const NetworkRoomInfo room = choice.Room.value_or(NetworkRoomInfo());
    Post(RaceChosenEvent{room.MatchType, room.MapDocId});
    LogRaceStart(choice, room);
    const Task<> lastSessionEnd = EndLastSession();
    // Only MatchMakingUI and PartyPlay join a known room. They have already opened a screen, which stays open
    // until the level is loaded.
    const bool joinsKnownRoom = choice.Room && !choice.Join.empty();
    if (!joinsKnownRoom) Screens->Open("LoadingUI", {{"scene", "Level"}});
    co_await lastSessionEnd;
}

// Plays a match, and waits until the player is back in the lobby or at the title.
static Task<> PlayAndReturn(MatchChoice choice) {
    const Task<> preparation = PrepareMatch(choice);
    co_await preparation;
    try {
        const auto match = PlayMatch(choice);
        co_await match;
        const bool playsByItself = !HasWindow() || choice.Autoplay;
        if (playsByItself) co_await ReturnToLobby();
    } catch (const SessionEnded& reason) {
        ConsoleLog(reason.what());
        // GameLauncher::OnShutdown usually returns from the level to the lobby. But if the level hadn't begun
        // to load, the game is still in the lobby, behind the loading screen.
        const bool isStillInLobby = GameSceneManager::CurrentSceneType() == SceneType::LOBBY;
        if (isStillInLobby) Screens->Close("LoadingUI");
    } catch (...) {
        Screens->Close("LoadingUI");
        throw;
    }
    co_await Until(&IsInLobbyOrAtTitle);
}

static PerGameInstance<Task<>> latestRace;

Task<> PlayRace(MatchChoice choice) {
    return *latestRace = PlayAndReturn(std::move(choice));
}

bool IsRaceOn() {
    return !latestRace->Done();
}

}  // namespace Orvanta

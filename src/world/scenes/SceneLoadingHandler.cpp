#include <nlohmann/json.hpp>

#include "assets/Assets.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/Account.h"
#include "interfaces/Screens.h"
#include "loop/MainLoop.h"
#include "match/GameManager.h"
#include "match/loading/SyncedLoadingManager.h"
#include "match/records/GamePlayDataManager.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/SceneContent.h"
#include "objects/Scenes.h"
#include "scenes/GameSceneBase.h"
#include "scenes/GameSceneManager.h"
#include "scenes/RegisterNetworkObjects.h"
#include "scenes/SceneLoadingEvents.h"
#include "storage/Preferences.h"
#include "tasks/Waits.h"

// Switches from one scene to another.

namespace Orvanta {

namespace {

constexpr double MaxSwitchTime = 60;  // seconds

struct SceneSwitch {
    CancelSource cancelSource;
    SceneType target;
};
PerGameInstance<SceneSwitch> latestSwitch;  // the one that is running, or the last one

// Returns the name of the scene's file. Empty for LOADING and NONE, which aren't scenes.
std::string SceneName(SceneType type) {
    switch (type) {
        case SceneType::TITLE:
            return "TitleScene";
        case SceneType::LOBBY:
            return "Lobby";
        case SceneType::GAME_LOBBY:
            return "GameLobby";
        case SceneType::IN_GAME:
            return "Level";
        case SceneType::TEST_ROOM:
            return "TestRoom";
        case SceneType::LEVEL_EDITOR:
            return "LevelEditor";
        default:
            return "";
    }
}

// Replaces the current scene by a new one, and loads the user interface for it. Returns the component that
// will start the new scene.
Task<Ref<GameSceneBase>> LoadScene(std::string name, CancelToken cancel) {
    const Asset<SceneContent> content = Assets().Load<SceneContent>("scenes/" + name);
    const Ref<Scene> scene = &LoadedScenes().Load(name, *content, Scenes::As::Replacement);
    const Ref<GameSceneBase> sceneComponent = scene->Get<GameSceneBase>();
    if (!sceneComponent) throw std::runtime_error("no object of the scene has a GameSceneBase");

    const Task<> screens = Screens->Load(name);
    const Routine load = sceneComponent->Load();
    co_await All(screens, load, cancel);
    RegisterNetworkObjects(*scene);
    Assets().UnloadUnused();
    Preferences().Save();  // now, while the delay isn't noticed, because the game may be killed later
    co_return sceneComponent;
}

// Loads a scene behind the loading screen, waits for the other peers of a match, and shows the scene. Throws
// Cancelled if `cancel` is cancelled.
Task<> LoadAndEnter(SceneType type, CancelToken cancel) {
    const std::string name = SceneName(type);
    if (name.empty()) throw std::logic_error("the scene has no file");
    const double start = Time().UnscaledNow();
    Screens->Open("LoadingUI", {{"scene", name}});
    SceneProgressEvent::Trigger("Initializing...", 0);
    // Wait for one frame, so that the loading screen is drawn, and so that the caller returns before its own
    // scene is destroyed.
    co_await NextFrame(cancel);

    Time().Scale = 1;
    GamePlayDataManager::Instance().Reset();
    const Task<Ref<GameSceneBase>> loading = LoadScene(name, cancel);
    const Ref<GameSceneBase> sceneComponent = co_await loading;

    GameSceneManager::SetCurrentSceneType(type);
    const Routine init = sceneComponent->Init();
    co_await Cancellable(init, cancel);
    Post(SceneInitializedEvent{});
    SceneProgressEvent::Trigger("Complete.", 1);
    if (GameSceneManager::IsGameScene()) {
        const Task<> otherPeers = SyncedLoadingManager::WaitForAll();
        co_await Cancellable(otherPeers, cancel);
    }
    Screens->Close("LoadingUI");
    sceneComponent->NetworkSpawnReady();  // notifies the scene that it is shown now
    Post(SceneShownEvent{name, Time().UnscaledNow() - start});
}

// Returns the message for a player whose next scene has failed to load.
std::string FailureMessage(SceneType failedScene) {
    const bool isInMatch = !GameManager::Room().MapName.Empty();  // without a match, the room is empty
    const bool failedToJoin = GameSceneManager::IsGameScene(failedScene) && !isInMatch;
    return LocalizationManager::Get(failedToJoin ? "error_join_match_again" : "error_load");
}

// Returns to the lobby after a scene has failed to load. If the lobby itself has failed, or if the player
// isn't signed in, returns to the title instead. If the title has failed, the game quits.
void ReturnFromFailedScene(SceneType failedScene) {
    Post(SceneFailedEvent{SceneName(failedScene)});
    if (failedScene == SceneType::TITLE)
        return Screens->Announce(
            LocalizationManager::Get("error_load"), RequestQuit, /*replacesOthers=*/true);
    Screens->Announce(FailureMessage(failedScene));
    // End the session as if the player had left the match. Otherwise, GameLauncher would show a second
    // message. In spite of the reason's name, the next scene needn't be the lobby: SetGameScene below decides
    // that.
    NetworkRunner* session = NetworkRunner::Current();
    if (session && !session->IsEnding()) session->Shutdown(GameManager::ShutdownReason_ReturnToLobby);
    const bool canEnterLobby = failedScene != SceneType::LOBBY && Account->IsSignedIn();
    GameSceneManager::SetGameScene(canEnterLobby ? SceneType::LOBBY : SceneType::TITLE);
}

// Switches to a scene. If the scene can't be loaded in time, returns to the lobby or the title.
Task<> SwitchTo(SceneType type, CancelToken cancel) {
    try {
        const Task<> entry = LoadAndEnter(type, cancel);
        co_await Within(MaxSwitchTime, entry, cancel);
    } catch (...) {
        if (cancel.IsCancelled()) co_return;  // a newer switch has replaced this one
        LogCurrentException(Format("The scene {0} can't be loaded", type));
        ReturnFromFailedScene(type);
    }
}

}  // namespace

void RegisterNetworkObjects(Scene& scene) {
    NetworkRunner* runner = NetworkRunner::Current();
    if (!runner || !runner->IsRunning()) return;
    runner->SceneLoadStart();
    runner->RegisterSceneObjects(scene, scene.GetAll<NetworkObject>(Inactive::Include));
    runner->SceneLoadDone();
}

SceneType GameSceneManager::NextOrCurrentSceneType() {
    return CurrentSceneType() == SceneType::LOADING ? latestSwitch->target : CurrentSceneType();
}

void GameSceneManager::SetGameScene(SceneType type) {
    latestSwitch->cancelSource = {};  // cancels the previous switch
    latestSwitch->target = type;
    SetCurrentSceneType(SceneType::LOADING);
    SwitchTo(type, latestSwitch->cancelSource.Token());
}

}  // namespace Orvanta

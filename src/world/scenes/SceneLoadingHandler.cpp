#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

#include "assets/Assets.h"
#include "core/Log.h"
#include "core/Text.h"
#include "match/loading/SyncedLoadingManager.h"
#include "match/records/GamePlayDataManager.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/SceneContent.h"
#include "objects/Scenes.h"
#include "ports/Screens.h"
#include "scenes/GameSceneBase.h"
#include "tasks/Waits.h"

// How one scene follows another.

namespace Orvanta {

namespace {

struct Kind {
    std::string name;
    SceneKind::Make make;
};
std::map<SceneType, Kind>& Kinds() {
    static std::map<SceneType, Kind> kinds;
    return kinds;
}

struct State {
    std::map<SceneType, std::unique_ptr<GameSceneBase>> scenes;
    GameSceneBase* current = nullptr;
    int newest = 0;  // the number of the switch that counts
};
const PerPeer<State> state;

// Of a kind that nobody has registered the plainest.
GameSceneBase& SceneOf(SceneType type) {
    std::unique_ptr<GameSceneBase>& scene = state->scenes[type];
    const auto kind = Kinds().find(type);
    if (!scene) scene = kind == Kinds().end() ? std::make_unique<GameSceneBase>() : kind->second.make();
    return *scene;
}

Scene& OpenInPlaceOfAll(const std::string& name) {
    const std::string key = "scenes/" + name;
    const auto keys = Assets().Keys<SceneContent>("scenes");
    if (std::ranges::find(keys, key) != keys.end())
        return LoadedScenes().Load(name, *Assets().Load<SceneContent>(key), Scenes::As::Replacement);
    const std::vector<Scene*> old = LoadedScenes().Loaded();
    Scene& scene = LoadedScenes().Open(name);
    LoadedScenes().SetActive(scene);
    for (Scene* each : old)
        if (each != &LoadedScenes().Persistent()) LoadedScenes().Unload(*each);
    return scene;
}

void HandOver(Scene& scene) {
    NetworkRunner* runner = NetworkRunner::Current();
    if (!runner || !runner->IsRunning()) return;
    runner->SceneLoadStart();
    runner->RegisterSceneObjects(scene, scene.GetAll<NetworkObject>(true));
    runner->SceneLoadDone();
}

// After each wait a newer switch may have begun.
Task<> Switch(SceneType type, int number) {
    const auto isOver = [number] { return state->newest != number; };
    GameSceneBase& next = SceneOf(type);
    const auto kind = Kinds().find(type);
    const std::string name = kind == Kinds().end() ? std::string(EnumName(type)) : kind->second.name;
    Screens->Open("LoadingUI", {{"scene", name}});
    GamePlayDataManager::Instance().Reset();

    co_await next.PreLoad();
    if (isOver()) co_return;
    Scene& scene = OpenInPlaceOfAll(name);
    if (GameSceneBase* before = std::exchange(state->current, &next)) before->Release();
    HandOver(scene);
    co_await next.Load();
    if (isOver()) co_return;

    GameSceneManager::SetCurrentSceneType(type);
    next.Init();
    co_await SyncedLoadingManager::WaitForAll();
    if (isOver()) co_return;
    Screens->Close("LoadingUI");
    next.NetworkSpawnReady();
}

Task<> SwitchOrGoBack(SceneType type, int number) {
    constexpr double longest = 60;  // seconds
    try {
        const Task<> whole = Switch(type, number);
        co_await Within(longest, whole);
        co_return;
    } catch (...) {
        LogCurrentException(Format("The scene {0} can't be loaded", type));
    }
    if (state->newest != number) co_return;
    Screens->Announce("Failed to load");
    if (type == SceneType::LOBBY) co_return;
    if (NetworkRunner* runner = NetworkRunner::Current(); runner && !runner->IsEnding())
        runner->Shutdown(ShutdownReason::Error);
    GameSceneManager::SetGameScene(SceneType::LOBBY);
}

}  // namespace

SceneKind::SceneKind(SceneType type, std::string name, Make make) {
    Kinds()[type] = {std::move(name), make};
}

void GameSceneManager::SetGameScene(SceneType type) {
    SetCurrentSceneType(SceneType::LOADING);
    SwitchOrGoBack(type, ++state->newest);
}

}  // namespace Orvanta

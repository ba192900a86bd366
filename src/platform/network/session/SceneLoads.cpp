#include "network/session/SceneLoads.h"

#include "objects/Scenes.h"

namespace Orvanta {

SceneLoads::SceneLoads() {
    for (Scene* scene : LoadedScenes().Loaded()) _earlierScenes.push_back(scene);
}

int SceneLoads::NumberOf(Scene& scene) {
    const auto earlierScene = std::find(_earlierScenes.begin(), _earlierScenes.end(), &scene);
    if (earlierScene != _earlierScenes.end()) return NoScene;
    for (const SceneLoad& load : _loads)
        if (load.Instance == &scene) return load.Number;
    _loads.push_back({.Number = int(_loads.size()) + 1, .Instance = &scene, .Name = scene.Name()});
    return _loads.back().Number;
}

int SceneLoads::Register(Scene& scene) {
    std::erase(_earlierScenes, &scene);
    return NumberOf(scene);  // adds the scene
}

SceneLoad* SceneLoads::Find(int number) {
    return number > 0 && size_t(number) <= _loads.size() ? &_loads[size_t(number) - 1] : nullptr;
}

SharedSceneOfClient::SharedSceneOfClient(const SceneLoads& loads) {
    // A new client can't share scenes that the authority has already unloaded, so skip their loads.
    for (const SceneLoad& load : loads.All()) {
        const bool isLoaded = bool(load.Instance);
        if (isLoaded) break;
        _nextAuthorityLoad = load.Number + 1;
    }
}

const SceneLoad* SharedSceneOfClient::FindNextAuthorityLoad(
    const SceneLoads& loads, const std::string& sceneName) const {
    for (const SceneLoad& load : loads.All())
        if (load.Number >= _nextAuthorityLoad && load.IsDone && load.Name == sceneName) return &load;
    return nullptr;
}

// Pairs each scene load of the client with the load in which the authority has loaded the same scene. Both
// peers may load a scene several times, so this goes through the loads of both in order, and continues after
// the last pair. From now on, the peers share the scene of the last pair.
bool SharedSceneOfClient::Update(const SceneLoads& loads) {
    bool hasNewPair = false;
    for (int number = _numberOnClient + 1; number <= LoadsReportedByClient(); ++number) {
        const std::string& sceneName = _clientLoads[size_t(number) - 1];  // numbers begin with 1
        const SceneLoad* authorityLoad = FindNextAuthorityLoad(loads, sceneName);
        // The authority may load this scene later. So the next call checks this load of the client again,
        // unless a later one has been paired by then.
        if (!authorityLoad) continue;
        _numberOnClient = number;
        _numberOnAuthority = authorityLoad->Number;
        _nextAuthorityLoad = authorityLoad->Number + 1;
        hasNewPair = true;
    }
    return hasNewPair;
}

}  // namespace Orvanta

#include "network/session/SceneLoads.h"

#include "objects/Scenes.h"

namespace Orvanta {

SceneLoads::SceneLoads() {
    for (Scene* scene : LoadedScenes().Loaded()) _earlierScenes.push_back(scene);
}

int SceneLoads::NumberOf(Scene& scene) {
    const auto earlierScene = std::find(_earlierScenes.begin(), _earlierScenes.end(), &scene);
    if (earlierScene != _earlierScenes.end()) return WholeSession;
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

ClientScene::ClientScene(const SceneLoads& loads) {
    // A new client can't share scenes that the authority has already unloaded, so skip their loads.
    for (const SceneLoad& load : loads.All()) {
        const bool isLoaded = bool(load.Instance);
        if (isLoaded) break;
        _nextAuthorityLoad = load.Number + 1;
    }
}

const SceneLoad* ClientScene::FindNextAuthorityLoad(
    const SceneLoads& loads, const std::string& sceneName) const {
    for (const SceneLoad& load : loads.All())
        if (load.Number >= _nextAuthorityLoad && load.IsDone && load.Name == sceneName) return &load;
    return nullptr;
}

// Goes through the client's new loads in order, and searches for the authority's next load of a scene with
// the same name. The last two loads that match belong to the scene that both peers share now.
bool ClientScene::UpdateSharedScene(const SceneLoads& loads) {
    bool hasChanged = false;
    for (int clientLoad = _nextClientLoad; clientLoad <= ClientLoadCount(); ++clientLoad) {
        const std::string& sceneName = _clientLoads[size_t(clientLoad) - 1];  // loads are numbered from 1
        const SceneLoad* authorityLoad = FindNextAuthorityLoad(loads, sceneName);
        if (!authorityLoad) continue;
        _sharedAuthorityLoad = authorityLoad->Number;
        _sharedClientLoad = clientLoad;
        _nextAuthorityLoad = authorityLoad->Number + 1;
        _nextClientLoad = clientLoad + 1;
        hasChanged = true;
    }
    return hasChanged;
}

}  // namespace Orvanta

#include "network/session/SceneLoads.h"

#include "objects/Scenes.h"

namespace Orvanta {

SceneLoads::SceneLoads() {
    for (Scene* scene : LoadedScenes().Loaded()) _before.push_back(scene);
}

int SceneLoads::NumberOf(Scene& scene) {
    if (std::find(_before.begin(), _before.end(), &scene) != _before.end()) return 0;
    for (const SceneLoad& load : _loads)
        if (load.Where == &scene) return load.Number;
    _loads.push_back({int(_loads.size()) + 1, &scene, scene.Name()});
    return _loads.back().Number;
}

int SceneLoads::HandOver(Scene& scene) {
    std::erase(_before, &scene);
    return NumberOf(scene);
}

SceneLoad* SceneLoads::Find(int number) {
    return number > 0 && size_t(number) <= _loads.size() ? &_loads[size_t(number) - 1] : nullptr;
}

SceneGate::SceneGate(const SceneLoads& loads) {
    // A client that joins now doesn't get the scenes that are already unloaded.
    while (size_t(_nextLoad) <= loads.All().size() && !loads.All()[size_t(_nextLoad) - 1].Where) ++_nextLoad;
}

bool SceneGate::Match(const SceneLoads& loads) {
    bool opened = false;
    for (int handOver = _nextHandOver; handOver <= HandOvers(); ++handOver) {
        for (size_t load = size_t(_nextLoad); load <= loads.All().size(); ++load) {
            const SceneLoad& own = loads.All()[load - 1];
            if (!own.Done || own.Name != _handOvers[size_t(handOver) - 1]) continue;
            _open = own.Number;
            _handOver = handOver;
            _nextLoad = own.Number + 1;
            _nextHandOver = handOver + 1;
            opened = true;
            break;
        }
    }
    return opened;
}

}  // namespace Orvanta

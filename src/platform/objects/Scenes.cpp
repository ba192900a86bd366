#include "objects/Scenes.h"

#include "core/Peer.h"
#include "objects/Lifecycle.h"

namespace Orvanta {

namespace {
const PerPeer<Scenes> scenes;
}

Scenes& LoadedScenes() { return *scenes; }

void KeepAcrossScenes(GameObject& object) { object.MoveToScene(LoadedScenes().Persistent()); }

GameObject* Scene::Find(std::string_view path) {
    const size_t slash = path.find('/');
    for (GameObject* root : _roots)
        if (root->Name() == path.substr(0, slash))
            return slash == path.npos ? root : root->Find(path.substr(slash + 1));
    return nullptr;
}

Scenes::Scenes() {
    ObjectSteps();  // outlives the scenes, whose end still runs steps
    _persistent = &Open("Persistent");
    _active = &Open("");
}

Scenes::~Scenes() {
    while (!_loaded.empty()) Close(*_loaded.back());
}

Scene* Scenes::Find(std::string_view name) const {
    for (Scene* scene : _loaded)
        if (scene->Name() == name) return scene;
    return nullptr;
}

Scene& Scenes::Open(std::string name) {
    _loaded.push_back(new Scene(std::move(name)));
    return *_loaded.back();
}

void Scenes::Close(Scene& scene) {
    while (!scene._roots.empty()) scene._roots.back()->DestroyNow();
    std::erase(_loaded, &scene);
    if (_active == &scene && !_loaded.empty()) _active = _loaded.back();
    scene.Retire();
}

}  // namespace Orvanta

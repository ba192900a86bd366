#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "objects/Scene.h"

namespace Orvanta {

struct SceneLoadedEvent {
    std::string Name;
};
struct SceneUnloadedEvent {
    std::string Name;
};

// The loaded scenes of a peer. There is always an active one, which new objects join, and one that
// survives every change of scene.
class Scenes {
public:
    Scenes();
    ~Scenes();

    Scene& Active() const { return *_active; }
    void SetActive(Scene& scene) { _active = &scene; }
    Scene& Persistent() const { return *_persistent; }
    const std::vector<Scene*>& Loaded() const { return _loaded; }  // the persistent one first
    Scene* Find(std::string_view name) const;

    // An empty scene; content is put into it by whoever loads it.
    Scene& Open(std::string name);
    void Close(Scene& scene);  // destroys its objects before it returns

    template <class T>
    T* Get(bool inactiveToo = false) const {
        for (const Scene* scene : _loaded)
            if (T* found = scene->Get<T>(inactiveToo)) return found;
        return nullptr;
    }

private:
    Scene* _persistent;
    Scene* _active;
    std::vector<Scene*> _loaded;
};

Scenes& LoadedScenes();

// Keeps an object across scene changes.
void KeepAcrossScenes(GameObject& object);

}  // namespace Orvanta

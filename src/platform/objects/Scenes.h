#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "objects/Scene.h"

namespace Orvanta {

class SceneContent;

// All its objects are created and enabled; they start with the next frame.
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

    // In addition to the others, or in their place: then they are unloaded first, and it becomes the active one.
    enum class As { Addition, Replacement };
    Scene& Load(std::string name, const SceneContent& content, As as = As::Addition);
    // An empty scene, which somebody else fills.
    Scene& Open(std::string name);
    // Destroys its objects before it returns.
    void Unload(Scene& scene);

    template <class T>
    T* Get(bool inactiveToo = false) const {
        for (const Scene* scene : _loaded)
            if (T* found = scene->Get<T>(inactiveToo)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAll(bool inactiveToo = false) const {
        std::vector<T*> all;
        for (const Scene* scene : _loaded)
            for (T* found : scene->GetAll<T>(inactiveToo)) all.push_back(found);
        return all;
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

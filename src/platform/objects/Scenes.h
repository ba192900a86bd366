#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "objects/Scene.h"

namespace Orvanta {

class SceneContent;

// Posted when all objects of the scene are created and enabled. OnStarted is called for them later, before
// the next update.
struct SceneLoadedEvent {
    std::string Name;
};
struct SceneUnloadedEvent {
    std::string Name;
};

// The loaded scenes of a game instance. New objects are added to the active scene. The persistent scene is
// never unloaded.
class Scenes {
public:
    Scenes();
    ~Scenes();

    Scene& Active() const { return *_active; }
    void SetActive(Scene& scene) { _active = &scene; }
    Scene& Persistent() const { return *_persistent; }
    const std::vector<Scene*>& Loaded() const { return _loaded; }  // the persistent scene is the first
    Scene* Find(std::string_view name) const;

    // A scene that is loaded as a replacement becomes the active scene, and all others except the persistent
    // one are unloaded.
    enum class As { Addition, Replacement };
    Scene& Load(std::string name, const SceneContent& content, As loadedAs = As::Addition);
    Scene& AddEmptyScene(std::string name);
    // Destroys the scene and its objects before it returns.
    void Unload(Scene& scene);

    template <class T>
    T* Get(Inactive inactive = Inactive::Skip) const {
        for (const Scene* scene : _loaded)
            if (T* found = scene->Get<T>(inactive)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAll(Inactive inactive = Inactive::Skip) const {
        std::vector<T*> all;
        for (const Scene* scene : _loaded)
            for (T* found : scene->GetAll<T>(inactive)) all.push_back(found);
        return all;
    }

private:
    Scene* _persistent;
    Scene* _active;
    std::vector<Scene*> _loaded;
};

Scenes& LoadedScenes();

// Moves an object to the persistent scene.
void KeepAcrossScenes(GameObject& object);

}  // namespace Orvanta

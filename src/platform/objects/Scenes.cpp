#include "objects/Scenes.h"

#include <stdexcept>

#include "core/GameInstance.h"
#include "events/EventBus.h"
#include "objects/Lifecycle.h"
#include "objects/SceneContent.h"
#include "objects/templates/TemplatePlan.h"

namespace Orvanta {

namespace {

PerGameInstance<Scenes> scenes;

// Destroys the objects of a scene in reverse order. The first objects are managers, which the others may
// still use while they are being destroyed.
void DestroyObjects(const Scene& scene) {
    while (!scene.Roots().empty()) scene.Roots().back()->DestroyNow();
}

}  // namespace

Scenes& LoadedScenes() {
    return *scenes;
}

void KeepAcrossScenes(GameObject& object) {
    object.MoveToScene(LoadedScenes().Persistent());
}

GameObject* Scene::Find(std::string_view path) {
    const size_t slash = path.find('/');
    const std::string_view rootName = path.substr(0, slash);
    for (GameObject* root : _roots) {
        if (root->Name() != rootName) continue;
        const bool isEndOfPath = slash == path.npos;
        return isEndOfPath ? root : root->Find(path.substr(slash + 1));
    }
    return nullptr;
}

Scenes::Scenes() {
    ObjectLifecycle();  // create it first, so that it outlives the scenes, whose destructor needs it
    _persistent = &AddEmptyScene("Persistent");
    _active = &AddEmptyScene("");
}

Scenes::~Scenes() {
    for (Scene* scene : std::vector(_loaded.rbegin(), _loaded.rend())) {
        DestroyObjects(*scene);
        scene->DeleteWhenUnpinned();
    }
}

Scene* Scenes::Find(std::string_view name) const {
    for (Scene* scene : _loaded)
        if (scene->Name() == name) return scene;
    return nullptr;
}

Scene& Scenes::AddEmptyScene(std::string name) {
    _loaded.push_back(new Scene(std::move(name)));
    return *_loaded.back();
}

Scene& Scenes::Load(std::string name, const SceneContent& content, As loadedAs) {
    const auto afterPersistent = _loaded.begin() + 1;  // the persistent scene is the first and stays
    const std::vector<Scene*> previousScenes(afterPersistent, _loaded.end());
    // Add the new scene before the others are unloaded. Otherwise, Unload would add an unnamed scene, because
    // there must always be an active one.
    Scene& scene = AddEmptyScene(std::move(name));
    const bool replacesPreviousScenes = loadedAs == As::Replacement;
    if (replacesPreviousScenes) {
        for (Scene* previous : previousScenes) Unload(*previous);
        SetActive(scene);
    }
    ObjectLifecycle().OnBuilt(content.Plan().Build(scene));
    Post(SceneLoadedEvent{scene.Name()});
    return scene;
}

void Scenes::Unload(Scene& scene) {
    if (&scene == _persistent) throw std::logic_error("the persistent scene can't be unloaded");
    const Ref<Scene> ref(&scene);
    DestroyObjects(scene);
    if (!ref) return;  // one of its objects has unloaded the scene already
    std::erase(_loaded, &scene);
    if (_active == &scene) {
        const bool isOnlyPersistentLeft = _loaded.size() == 1;
        _active = isOnlyPersistentLeft ? &AddEmptyScene("") : _loaded.back();
    }
    const SceneUnloadedEvent event{scene.Name()};
    ObjectLifecycle().PinUntilEndOfFrame(scene);
    scene.DeleteWhenUnpinned();
    Post(event);
}

}  // namespace Orvanta

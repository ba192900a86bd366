#include "core/Text.h"
#include "network/NetworkObject.h"
#include "objects/Scenes.h"
#include "presentation/UIManager.h"

namespace Orvanta {

// Starts or stops a networked object, by calling Spawned or Despawned on its behaviours. The object stays in
// the session, so its state isn't lost.
static void SetRunning(NetworkObject& networkObject, bool isRunning) {
    networkObject.SetResting(!isRunning);  // a resting object doesn't tick
    if (isRunning)
        networkObject.RunSpawnedOnce();
    else
        networkObject.RunDespawned();
}

// Switches an object on or off. Also stops or starts the networked objects in it, because networked objects
// tick even while they are inactive.
static void SwitchObject(GameObject& object, bool isOn) {
    if (isOn) object.SetActive(true);
    const auto found = object.GetAll<NetworkObject>(Inactive::Include);
    // SetRunning can destroy other objects of the list. The list contains `Ref`s, because a Ref becomes null
    // when its object is destroyed.
    const std::vector<Ref<NetworkObject>> networkObjects(found.begin(), found.end());
    for (const Ref<NetworkObject>& networkObject : networkObjects)
        if (networkObject && networkObject->IsValid()) SetRunning(*networkObject, isOn);
    if (!isOn) object.SetActive(false);
}

// An entry in the list of OptimizeDebuger. A click on the entry switches its object on or off.
class OptimizeDebugerSlot final : public View {
public:
    void Set(std::string path, GameObject& object) {
        _path = std::move(path);
        _object = &object;
        Show();
    }

private:
    void OnCreated() override { _button.Clicked().Add(*this, &OptimizeDebugerSlot::OnClick); }
    void OnClick() {
        if (GameObject* object = _object.Get()) SwitchObject(*object, !object->ActiveSelf());
        Show();
    }
    void Show() {
        const bool isActive = _object && _object->ActiveSelf();
        _text.Set(Format("({0}) {1}", isActive, _path));
    }

    std::string _path;
    Ref<GameObject> _object;
    Button _button;
    Text _text;
    BIND(_button, _text)
};
REGISTER_COMPONENT(OptimizeDebugerSlot)

// Lists the objects of all scenes and the open screens, so that a developer can switch them off one by one
// and see how much time each costs.
class OptimizeDebuger final : public View {
    void OnEnabled() override;
    void OnDisabled() override;
    void Add(const std::string& path, GameObject& object);

    std::vector<Ref<OptimizeDebugerSlot>> _slots;
    Widget _list;
    BIND(_list)
};
REGISTER_COMPONENT(OptimizeDebuger)

void OptimizeDebuger::OnEnabled() {
    for (const Scene* scene : LoadedScenes().Loaded())
        for (GameObject* object : scene->Roots())
            if (!object->Get<UIManager>()) Add(object->Name(), *object);
    for (const UILayerType layer : {UILayerType::Bottom, UILayerType::Center, UILayerType::Top})
        for (GameObject* screen : UIManager::Instance().GetUILayer(layer).Object().Children())
            Add(screen->Name(), *screen);
}

void OptimizeDebuger::OnDisabled() {
    for (const Ref<OptimizeDebugerSlot>& slot : _slots)
        if (slot) slot->Object().Destroy();
    _slots.clear();
}

// Adds an entry for the object. For the level, also adds one for each object in it.
void OptimizeDebuger::Add(const std::string& path, GameObject& object) {
    OptimizeDebugerSlot& slot = View::Create<OptimizeDebugerSlot>(&_list.Object());
    slot.Set(path, object);
    _slots.push_back(&slot);
    if (object.Name() != "LevelSpawner") return;
    for (GameObject* child : object.Children()) Add(path + "/" + child->Name(), *child);
}

}  // namespace Orvanta

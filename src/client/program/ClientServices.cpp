/*
 * Creates the screens before the tutorials, destroys them in reverse order, and moves the player's
 * hearing to the race camera when a scene has loaded.
 */
#include "program/ClientServices.h"

#include "app/GameWindow.h"
#include "match/camera/CameraManager.h"
#include "objects/GameObject.h"
#include "sound/AudioListener.h"

namespace Orvanta {

ClientServices::ClientServices() {
    StartListening();
    // Listening has already started, so scene events arrive even without a window.
    if (!HasWindow()) return;
    _screens = &View::Create<UIManager>();
    _tutorials = &GameObject::Create("Tutorials").Add<TutorialInvoker>();
}

ClientServices::~ClientServices() {
    if (_tutorials) _tutorials->Object().DestroyNow();
    if (_screens) _screens->Object().DestroyNow();
}

// Lets the player hear sounds from the position of the race camera.
void ClientServices::OnEvent(const SceneLoadedEvent&) {
    const CameraManager* camera = CameraManager::Instance->Get();
    GameObject* eye = camera ? camera->Object().Find("Eye") : nullptr;
    // GetOrAdd keeps a repeated event from giving the same eye a second listener.
    if (eye) eye->GetOrAdd<AudioListener>();
}

}  // namespace Orvanta

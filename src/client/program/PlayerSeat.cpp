/*
 * Creates the player's screens and tutorials if the game has a window, and puts the audio listener
 * on the camera's "Eye" object after a scene has loaded.
 */
#include "program/PlayerSeat.h"

#include "app/GameWindow.h"
#include "match/camera/CameraManager.h"
#include "objects/GameObject.h"
#include "sound/AudioListener.h"

namespace Orvanta {

PlayerSeat::PlayerSeat() {
    StartListening();
    if (!HasWindow()) return;
    _screens = &View::Create<UIManager>();
    _tutorials = &GameObject::Create("Tutorials").Add<TutorialInvoker>();
}

PlayerSeat::~PlayerSeat() {
    // Both pointers are only set if there is a window, hence the tests.
    if (_tutorials) _tutorials->Object().DestroyNow();
    if (_screens) _screens->Object().DestroyNow();
}

// The player hears what the camera sees.
void PlayerSeat::OnEvent(const SceneLoadedEvent&) {
    if (const CameraManager* camera = CameraManager::Instance->Get())
        if (GameObject* eye = camera->Object().Find("Eye")) eye->GetOrAdd<AudioListener>();
}

}  // namespace Orvanta

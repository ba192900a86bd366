#include "race/Races.h"

#include "match/camera/CameraManager.h"
#include "objects/GameObject.h"
#include "sound/AudioListener.h"

namespace Orvanta {

// With others, one match is all; they may not stay.
static Task<> PlayOn(MatchChoice choice) {
    do {
        const auto match = PlayMatch(choice);
        co_await match;
    } while (choice.HostPort == 0 && choice.Join.empty());
}

Races::Races(const MatchChoice& choice) {
    StartListening();
    if (const Task<> first = PlayOn(choice); first.Failed()) first.Result();  // it can't even begin
}

// The player hears what the camera sees.
void Races::OnEvent(const SceneLoadedEvent&) {
    if (const CameraManager* camera = CameraManager::Instance->Get())
        if (GameObject* eye = camera->Object().Find("Eye")) eye->GetOrAdd<AudioListener>();
}

}  // namespace Orvanta

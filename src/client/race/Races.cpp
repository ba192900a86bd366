#include "race/Races.h"

#include "match/camera/CameraManager.h"
#include "objects/GameObject.h"
#include "sound/AudioListener.h"

namespace Orvanta {

// After a race with others he goes on alone; they may not stay.
static Task<> PlayOn(MatchChoice choice) {
    for (;;) {
        const auto match = PlayMatch(choice);
        co_await match;
        choice.HostPort = 0;
        choice.Join.clear();
    }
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

#include "race/Races.h"

#include "app/GameWindow.h"
#include "match/camera/CameraManager.h"
#include "objects/GameObject.h"
#include "sound/AudioListener.h"

namespace Orvanta {

// After a race with others he goes on alone; they may not stay. A race that fails ends the program, which says why.
static Task<> PlayOn(MatchChoice choice) {
    try {
        for (;;) {
            const auto match = PlayMatch(choice);
            co_await match;
            choice.HostPort = 0;
            choice.Join.clear();
        }
    } catch (...) {
        if (HasWindow()) Window().Quit();
        throw;
    }
}

Races::Races(const MatchChoice& choice) {
    StartListening();
    if (HasWindow()) _screens = &View::Create<UIManager>();
    if (const Task<> first = PlayOn(choice); first.Failed()) first.Result();  // it can't even begin
}

Races::~Races() {
    if (_screens) _screens->Object().DestroyNow();
}

// The player hears what the camera sees.
void Races::OnEvent(const SceneLoadedEvent&) {
    if (const CameraManager* camera = CameraManager::Instance->Get())
        if (GameObject* eye = camera->Object().Find("Eye")) eye->GetOrAdd<AudioListener>();
}

}  // namespace Orvanta

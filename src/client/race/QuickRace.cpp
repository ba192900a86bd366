#include "race/QuickRace.h"

#include "assets/Assets.h"
#include "match/camera/CameraManager.h"
#include "objects/GameObject.h"
#include "objects/templates/Template.h"
#include "sound/AudioListener.h"

namespace Orvanta {

QuickRace::QuickRace(const QuickMatchChoice& choice) {
    // Before the level, which places it at the start.
    GameObject& camera = Assets().Load<Template>("templates/race_camera")->Create();
    camera.Find("Eye")->Add<AudioListener>();
    CameraManager::Instance->Get()->SetPersonalCamera();
    _match.emplace(choice);
}

}  // namespace Orvanta

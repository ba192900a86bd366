#include "race/QuickRace.h"

#include "assets/Assets.h"
#include "match/camera/CameraManager.h"
#include "objects/GameObject.h"
#include "objects/templates/Template.h"
#include "sound/AudioListener.h"

namespace Orvanta {

namespace {

GameObject& PersonalCamera() {
    GameObject& camera = Assets().Load<Template>("templates/race_camera")->Create();
    camera.Find("Eye")->Add<AudioListener>();
    CameraManager::Instance->Get()->SetPersonalCamera();
    return camera;
}

}  // namespace

QuickRace::QuickRace(const QuickMatchChoice& choice) : _camera(PersonalCamera()), _match(choice) {}

}  // namespace Orvanta

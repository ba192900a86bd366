#include "lobby/gallery/GalleryController.h"

#include <algorithm>
#include <cmath>

#include "animation/Animator.h"
#include "assets/Assets.h"
#include "controls/InputSystem.h"
#include "core/Clock.h"
#include "core/Random.h"
#include "data/constants/GameConfigData.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "interfaces/Sounds.h"
#include "lobby/gallery/RunnerTouch.h"
#include "objects/templates/ComponentType.h"
#include "objects/templates/Template.h"
#include "screens/Pointer.h"
#include "show/Visual.h"
#include "tasks/Waits.h"
#include "view/CameraRig.h"

namespace Orvanta {

REGISTER_COMPONENT(GalleryController)

namespace {

// Returns the fraction of the remaining distance that a smooth movement covers in this frame. For example,
// with a rate of 10 per second, the movement covers about two thirds of a distance in 0.1 seconds.
float SmoothingFraction(float ratePerSecond) {
    return 1 - std::exp(-ratePerSecond * Time().UnscaledDelta());
}

}  // namespace

// The camera stays on the line between the two limits. `distance` is measured along the z axis, and the
// camera's x and y follow from its z.
Vector3 GalleryControlData::GetZoomedPosition(Vector3 cameraPosition, float distance) const {
    const float z = std::clamp(cameraPosition.z - distance, ZoomOutLimit.z, ZoomInLimit.z);
    const float zoomInFraction = (z - ZoomOutLimit.z) / (ZoomInLimit.z - ZoomOutLimit.z);
    return Lerp(ZoomOutLimit, ZoomInLimit, zoomInFraction);
}

void GalleryController::OnCreated() {
    *_instance = this;
    _lobbyPosition = _heroRoot->LocalPosition();
    ResetGalleryControlData();
    _heroVirtualCamera->SetLocalPosition(_camPos);
    SetRunnerUIPlatformEffect(false);
}

void GalleryController::SetGalleryControlData(const GalleryControlData& data) {
    _galleryControlData = data;
    _camPos = data.CameraPosition;
    _heroVirtualCamera->SetLocalRotation(data.CameraRotation);
    _modelAngle = 0;
    UpdateCharacterPosition();
}

void GalleryController::ResetGalleryControlData() {
    _showsParty = GroupSessionManager::IsEnteredGroup();
    SetGalleryControlData(_showsParty ? _socialLobbyGalleryData : _lobbyGalleryData);
}

// Called after each change to the party. Resets the camera if the player has joined or left a party, unless a
// screen focuses on the runner.
void GalleryController::OnEvent(const GroupLobbyEvent& /*party*/) {
    const bool hasJoinedOrLeft = _showsParty != GroupSessionManager::IsEnteredGroup();
    if (hasJoinedOrLeft && !_galleryControlData.IsRunnerFocused) ResetGalleryControlData();
}

void GalleryController::UpdateCharacterPosition() {
    const HeroData* hero =
        _galleryControlData.IsRunnerFocused ? DataManager::GetHero(_currentHeroId) : nullptr;
    _heroRoot->SetLocalPosition(hero ? _lobbyPosition + hero->GalleryPosition : _lobbyPosition);
}

// ------------------------------------------------------------------------------------------------ the runner

// Shows the runner in this skin. If this changes the model, the runner greets the player.
void GalleryController::SetHero(int heroId, int skinId) {
    const CharacterSkinData* skin = DataManager::GetSkin(skinId, heroId);
    if (!skin) return;
    _currentHeroId = skin->HeroId;
    UpdateCharacterPosition();  // some screens place each runner differently
    if (!_selectedHero)
        _selectedHero = &Assets().Load<Template>("templates/posing_runner")->Create(_heroRoot.Get());
    Visual& model = *_selectedHero->Get<Visual>();
    if (model.Asset() == skin->LobbyAssetPath) return;
    model.SetAsset(skin->LobbyAssetPath);
    _modelAngle = 0;
    Greet();
}

void GalleryController::Play(std::string_view gesture) {
    if (_selectedHero) _selectedHero->Get<Animator>()->Restart(gesture);
}

void GalleryController::Greet() {
    Play(DataManager::GameConfig->RunnerToggleAnimKey);
}

Routine GalleryController::GreetNowAndThen() {
    for (;;) {
        constexpr float minPause = 9, maxPause = 18;  // seconds
        co_await Delay(LocalRandom().Float(minPause, maxPause));
        Greet();
    }
}

// ----------------------------------------------------------------------------------------------------- input

void GalleryController::OnUpdate() {
    HandlePress();
    TurnRunner();
    _camPos = _galleryControlData.GetZoomedPosition(_camPos, CameraDistanceChange());
    constexpr float cameraRate = 12;  // the higher, the faster the camera moves; see SmoothingFraction
    const Vector3 cameraPosition = _heroVirtualCamera->LocalPosition();
    _heroVirtualCamera->SetLocalPosition(Lerp(cameraPosition, _camPos, SmoothingFraction(cameraRate)));
}

// Dragging turns the runner. A click on the runner plays a gesture.
void GalleryController::HandlePress() {
    constexpr Control press = "<Pointer>/press";
    constexpr float maxClickDistance = 20;  // points
    const Vector2 pointer = PlayerInput().Value("<Pointer>/position");
    if (PlayerInput().WasPressed(press) && !IsOverWidget(pointer)) {
        _dragging = true;
        _dragDistance = 0;
        _prevPos = pointer;
    }
    if (!_dragging) return;
    const Vector2 movement = pointer - _prevPos;
    _prevPos = pointer;
    _dragDistance += movement.Length();
    _modelAngle -= movement.x * DataManager::GameConfig->GalleryRotationModifier;

    _dragging = PlayerInput().IsPressed(press);
    const bool wasReleased = !_dragging;
    const bool wasClick = wasReleased && _dragDistance <= maxClickDistance;
    if (wasClick && _selectedHero && IsRunnerAt(_heroRoot->Position(), pointer)) PlayRandomReaction();
}

void GalleryController::PlayRandomReaction() {
    constexpr std::string_view gestures[] = {"Tickle", "Twirl"};
    Play(LocalRandom().Pick(gestures));
    Sounds->Play(SoundName::DoubleJump, SameClipPlayType::StopAndPlay);
}

// Returns how far the player moves the camera away from the runner in this frame, with the mouse wheel or two
// fingers. Negative if the camera comes closer.
float GalleryController::CameraDistanceChange() const {
    const std::vector<Touch>& touches = PlayerInput().Touches();
    if (touches.size() == 2) {
        const auto previousPosition = [](const Touch& touch) { return touch.Position - touch.Delta; };
        const float distance = (touches[1].Position - touches[0].Position).Length();
        const float previousDistance = (previousPosition(touches[1]) - previousPosition(touches[0])).Length();
        return (previousDistance - distance) * _pinchZoomSpeed;
    }
    const float wheel = PlayerInput().Wheel().y;
    if (wheel == 0 || IsOverWidget(PlayerInput().Value("<Pointer>/position"))) return 0;
    return -wheel * _mouseZoomSpeed;
}

// Turns the runner to the angle that the player has chosen by dragging, plus its gaze towards the pointer.
void GalleryController::TurnRunner() {
    constexpr float angleToCamera = 148;  // degrees; turns the front of the model to the camera
    if (!_selectedHero) return;
    UpdateGaze();
    _heroRoot->SetLocalRotation(Quaternion::FromEuler({0, angleToCamera + _modelAngle - _gaze.x, 0}));
    _selectedHero->Get<Visual>()->Set("_LookUp", _gaze.y);
}

// Lets the runner look at the pointer, unless the player drags the runner or the pointer rests for some time.
void GalleryController::UpdateGaze() {
    constexpr double lookSeconds = 4;
    constexpr float gazeRate = 8;  // the higher, the faster the gaze moves; see SmoothingFraction
    const Vector2 pointer = PlayerInput().Value("<Pointer>/position");
    const bool hasPointerMoved = pointer != _lastPointer;
    _lastPointer = pointer;
    if (hasPointerMoved) _lookEndTime = Time().UnscaledNow() + lookSeconds;

    const bool isLooking = !_dragging && Time().UnscaledNow() < _lookEndTime;
    const Vector2 wantedGaze = isLooking ? GazeTowards(pointer) : Vector2();
    _gaze = Lerp(_gaze, wantedGaze, SmoothingFraction(gazeRate));
}

// Returns the gaze with which the runner looks at a point of the screen.
Vector2 GalleryController::GazeTowards(Vector2 screenPoint) const {
    constexpr Vector2 maxGaze{32, 12};  // degrees
    // If the point is this far from the face, in screen points, the gaze reaches maxGaze.
    constexpr Vector2 maxOffset{700, 500};
    const Vector2 face = MainCamera().ToScreen(_heroRoot->Position() + Vector3{0, 1}).xy();
    const Vector2 offset = screenPoint - face;
    return {std::clamp(offset.x / maxOffset.x, -1.f, 1.f) * maxGaze.x,
        std::clamp(offset.y / maxOffset.y, -1.f, 1.f) * maxGaze.y};
}

}  // namespace Orvanta

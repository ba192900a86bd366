#include "lobby/gallery/GalleryController.h"

#include <algorithm>
#include <cmath>
#include <utility>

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

// Returns the share of the remaining distance that is covered in this frame. Most of a distance is covered
// after 1 / speed seconds.
float Glide(float speed) {
    return 1 - std::exp(-speed * Time().UnscaledDelta());
}

}  // namespace

Vector3 GalleryControlData::GetZoomedPosition(Vector3 from, float amount) const {
    const float z = std::clamp(from.z - amount, ZoomOutLimit.z, ZoomInLimit.z);
    return Lerp(ZoomOutLimit, ZoomInLimit, (z - ZoomOutLimit.z) / (ZoomInLimit.z - ZoomOutLimit.z));
}

void GalleryController::OnCreated() {
    *_instance = this;
    _place = _heroRoot->LocalPosition();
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

// Resets the camera when the player has joined or left a party, but not after other changes to the party, nor
// while another screen focuses on the runner.
void GalleryController::OnEvent(const GroupLobbyEvent& /*party*/) {
    if (!_galleryControlData.IsRunnerFocused && _showsParty != GroupSessionManager::IsEnteredGroup())
        ResetGalleryControlData();
}

void GalleryController::UpdateCharacterPosition() {
    const HeroData* hero =
        _galleryControlData.IsRunnerFocused ? DataManager::GetHero(_currentHeroId) : nullptr;
    _heroRoot->SetLocalPosition(hero ? _place + hero->GalleryPosition : _place);
}

// ------------------------------------------------------------------------------------------------ the runner

void GalleryController::SetHero(int heroId, int skinId) {
    const CharacterSkinData* skin = DataManager::GetSkin(skinId, heroId);
    if (!skin) return;
    _currentHeroId = skin->HeroId;
    UpdateCharacterPosition();
    if (!_selectedHero)
        _selectedHero = &Assets().Load<Template>("templates/posing_runner")->Create(_heroRoot.Get());
    Visual& body = *_selectedHero->Get<Visual>();
    if (body.Asset() == skin->LobbyAssetPath) return;
    body.SetAsset(skin->LobbyAssetPath);
    _modelAngle = 0;
    Play(DataManager::GameConfig->RunnerToggleAnimKey);
}

void GalleryController::Play(std::string_view gesture) {
    if (_selectedHero) _selectedHero->Get<Animator>()->Restart(gesture);
}

Routine GalleryController::GreetNowAndThen() {
    for (;;) {
        co_await Delay(ShowRandom().Float(9, 18));
        Play(DataManager::GameConfig->RunnerToggleAnimKey);
    }
}

// ----------------------------------------------------------------------------------------------------- input

void GalleryController::OnUpdate() {
    Operate();
    LookAtPointer();
    _camPos = _galleryControlData.GetZoomedPosition(_camPos, WantedZoom());
    _heroVirtualCamera->SetLocalPosition(Lerp(_heroVirtualCamera->LocalPosition(), _camPos, Glide(12)));
}

// Dragging turns the runner. If the runner is pressed without dragging, it plays a gesture.
void GalleryController::Operate() {
    constexpr Control press = "<Pointer>/press";
    constexpr float still = 20;  // points
    const Vector2 pointer = PlayerInput().Value("<Pointer>/position");
    if (PlayerInput().WasPressed(press) && !IsOverWidget(pointer)) {
        _dragging = true;
        _dragged = 0;
        _prevPos = pointer;
    }
    if (!_dragging) return;
    _dragged += (pointer - _prevPos).Length();
    _modelAngle += (_prevPos.x - pointer.x) * DataManager::GameConfig->GalleryRotationModifier;
    _prevPos = pointer;
    _dragging = PlayerInput().IsPressed(press);
    if (_dragging || _dragged > still || !_selectedHero || !IsRunnerAt(_heroRoot->Position(), pointer))
        return;
    constexpr std::string_view gestures[] = {"Tickle", "Twirl"};
    Play(ShowRandom().Pick(gestures));
    Sounds->Play(SoundName::DoubleJump, SameClipPlayType::StopAndPlay);
}

float GalleryController::WantedZoom() const {
    const std::vector<Touch>& touches = PlayerInput().Touches();
    if (touches.size() == 2) {
        const Vector2 apart = touches[1].Position - touches[0].Position;
        const Vector2 before = apart - touches[1].Delta + touches[0].Delta;
        return (before.Length() - apart.Length()) * _pinchZoomSpeed;
    }
    const float turned = PlayerInput().Wheel().y;
    if (turned == 0 || IsOverWidget(PlayerInput().Value("<Pointer>/position"))) return 0;
    return -turned * _mouseZoomSpeed;
}

// The runner looks at the pointer until that hasn't moved for some seconds.
void GalleryController::LookAtPointer() {
    constexpr double interest = 4;       // seconds
    constexpr Vector2 farthest{32, 12};  // degrees
    constexpr float towardsUs = 148;     // degrees; turns the front of the model to the camera
    if (!_selectedHero) return;
    const Vector2 pointer = PlayerInput().Value("<Pointer>/position");
    if (std::exchange(_lookedAt, pointer) != pointer) _interestUntil = Time().UnscaledNow() + interest;
    Vector2 wanted;
    if (!_dragging && Time().UnscaledNow() < _interestUntil) {
        const Vector2 face = MainCamera().ToScreen(_heroRoot->Position() + Vector3{0, 1}).xy();
        const Vector2 way = pointer - face;
        wanted = {
            std::clamp(way.x / 700, -1.f, 1.f) * farthest.x, std::clamp(way.y / 500, -1.f, 1.f) * farthest.y};
    }
    _gaze = Lerp(_gaze, wanted, Glide(8));
    _heroRoot->SetLocalRotation(Quaternion::FromEuler({0, towardsUs + _modelAngle - _gaze.x, 0}));
    _selectedHero->Get<Visual>()->Set("_LookUp", _gaze.y);
}

}  // namespace Orvanta

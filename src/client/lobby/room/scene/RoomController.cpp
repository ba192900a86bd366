#include "lobby/room/scene/RoomController.h"

#include <algorithm>
#include <cmath>

#include "account/UserDataManager.h"
#include "assets/Assets.h"
#include "controls/InputSystem.h"
#include "core/Clock.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "data/room/RoomData.h"
#include "interfaces/Sounds.h"
#include "lobby/gallery/RunnerTouch.h"
#include "lobby/room/scene/RoomRunnerController.h"
#include "objects/templates/ComponentType.h"
#include "objects/templates/Template.h"
#include "screens/Pointer.h"
#include "show/Visual.h"
#include "view/CameraRig.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomController)

namespace {

// At home, a runner wears the first skin that the player got for him, or else the default skin.
const CharacterSkinData* SkinAtHome(int heroId) {
    const UserData::HeroData* runner = UserDataManager::Instance().UserData.GetHeroData(heroId);
    if (!runner) return nullptr;
    return DataManager::GetSkin(
        runner->OwnedSkinIds.empty() ? DataManager::Heroes[heroId].DefaultSkin : runner->OwnedSkinIds.front(),
        heroId);
}

}  // namespace

void RoomController::OnCreated() {
    *_instance = this;
    _cameraOrigin = _roomVirtualCamera->LocalPosition();
    SetCameraVisibility(false);
    SetRoomVisibility(false);
}

const RoomObjectController* RoomController::Room() const {
    const auto room = _roomObjects.find(_roomLevel);
    return room == _roomObjects.end() ? nullptr : room->second->Get<RoomObjectController>();
}

// Shows the room of this level. Deactivates the runners and activates them again, so that they find places in
// the new room.
void RoomController::SetRoomLevel(int level) {
    if (level == _roomLevel && Room()) return;
    if (!_roomObjects.contains(level)) {
        const std::string& asset = DataManager::GetRoom(level).RoomAssetPath;
        _roomObjects[level] = &Assets().Load<Template>(asset)->Create(_roomPivot.Get());
    }
    _roomRunners->SetActive(false);
    _roomLevel = level;
    for (const auto& [eachLevel, object] : _roomObjects) object->SetActive(eachLevel == level);
    _roomRunners->SetActive(true);
}

void RoomController::SetHeroIDs(const std::vector<int>& heroIds) {
    std::vector<GameObject*> residents;
    for (const int id : heroIds) {
        const CharacterSkinData* skin = id ? SkinAtHome(id) : nullptr;
        if (!skin) continue;
        Ref<GameObject>& runner = _roomHeroData[id].HeroSkins[skin->ID];
        if (!runner) {
            runner = &Assets().Load<Template>("templates/rooms/runner")->Create(_roomRunners.Get());
            runner->Get<Visual>()->SetAsset(skin->RoomAssetPath);
        }
        residents.push_back(runner.Get());
    }
    for (GameObject* runner : _roomRunners->Children())
        runner->SetActive(std::ranges::count(residents, runner) > 0);
}

// ------------------------------------------------------------------------------------------ camera and clicks

void RoomController::OnUpdate() {
    if (!_roomVirtualCamera->Active()) return;
    LookAround();
    if (PlayerInput().WasPressed("<Pointer>/press")) GreetClickedRunner();
}

void RoomController::LookAround() {
    const Vector2 pointer = PlayerInput().Value("<Pointer>/position");
    const auto fromCentre = [](float position, float size) {
        return std::clamp(position / size * 2 - 1, -1.f, 1.f);
    };
    const Vector3 pointerOffset{
        fromCentre(pointer.x, Camera::Screen.x), fromCentre(pointer.y, Camera::Screen.y)};
    const Vector3 target = _cameraOrigin + Scaled(_sway, pointerOffset) +
                           Vector3{0, 0, -Room()->CameraBack()} + (_panelOpen ? _besidePanel : Vector3{});
    constexpr float followRate = 3;  // per second
    const float progress = 1 - std::exp(-followRate * Time().UnscaledDelta());
    _roomVirtualCamera->SetLocalPosition(Lerp(_roomVirtualCamera->LocalPosition(), target, progress));
}

void RoomController::GreetClickedRunner() const {
    const Vector2 pointer = PlayerInput().Value("<Pointer>/position");
    if (IsOverWidget(pointer)) return;
    for (RoomRunnerController* runner : _roomRunners->GetAll<RoomRunnerController>()) {
        if (!IsRunnerAt(runner->Object().Position(), pointer)) continue;
        runner->Greet();
        Sounds->Play(SoundName::DoubleJump, SameClipPlayType::StopAndPlay);
        return;
    }
}

}  // namespace Orvanta

#include "lobby/room/scene/RoomController.h"

#include <algorithm>
#include <cmath>

#include "account/UserDataManager.h"
#include "assets/Assets.h"
#include "controls/InputSystem.h"
#include "core/Clock.h"
#include "data/heroes/HeroData.h"
#include "data/room/RoomData.h"
#include "interfaces/Sounds.h"
#include "lobby/gallery/RunnerTouch.h"
#include "lobby/room/PlayersRoom.h"
#include "lobby/room/scene/RoomRunnerController.h"
#include "objects/templates/ComponentType.h"
#include "objects/templates/Template.h"
#include "screens/Pointer.h"
#include "show/Visual.h"
#include "view/CameraRig.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomController)

namespace {

// Returns the skin that the runner wears in the room: the first skin that the player got for this runner, or
// the default skin if there is none.
const CharacterSkinData* SkinAtHome(int heroId) {
    const UserData::HeroData* runner = UserDataManager::Instance().UserData.GetHeroData(heroId);
    if (!runner) return nullptr;
    const std::vector<int>& ownedSkinIds = runner->OwnedSkinIds;
    const int skinId = ownedSkinIds.empty() ? DataManager::Heroes[heroId].DefaultSkin : ownedSkinIds.front();
    return DataManager::GetSkin(skinId, heroId);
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

// Shows the room of this level. Deactivates the runners during the change, and then activates them again, so
// that they appear at free points of the new room.
void RoomController::SetRoomLevel(int level) {
    const bool isAlreadyShown = Room() && level == _roomLevel;  // Room() is null before the first call
    if (isAlreadyShown) return;
    if (!_roomObjects.contains(level)) {
        const std::string& asset = DataManager::GetRoom(level).RoomAssetPath;
        _roomObjects[level] = &Assets().Load<Template>(asset)->Create(_roomPivot.Get());
    }
    _roomRunners->SetActive(false);
    _roomLevel = level;
    for (const auto& [objectLevel, object] : _roomObjects) object->SetActive(objectLevel == level);
    _roomRunners->SetActive(true);
}

// Shows the runners with these ids and hides the other ones.
void RoomController::SetHeroIDs(const std::vector<int>& heroIds) {
    std::vector<GameObject*> residents;
    for (const int heroId : heroIds) {
        if (heroId == PlayersRoom::NoRunner) continue;
        if (const CharacterSkinData* skin = SkinAtHome(heroId))
            residents.push_back(&GetOrCreateRunner(heroId, *skin));
    }
    for (GameObject* runner : _roomRunners->Children()) {
        const bool livesInRoom = std::ranges::count(residents, runner) > 0;
        runner->SetActive(livesInRoom);
    }
}

GameObject& RoomController::GetOrCreateRunner(int heroId, const CharacterSkinData& skin) {
    Ref<GameObject>& runner = _roomHeroData[heroId].HeroSkins[skin.ID];
    if (!runner) {
        runner = &Assets().Load<Template>("templates/rooms/runner")->Create(_roomRunners.Get());
        runner->Get<Visual>()->SetAsset(skin.RoomAssetPath);
    }
    return *runner;
}

// -------------------------------------------------------------------------------------- camera and clicks

void RoomController::OnUpdate() {
    if (!_roomVirtualCamera->Active()) return;
    MoveCamera();
    if (PlayerInput().WasPressed("<Pointer>/press")) GreetClickedRunner();
}

// Moves the camera smoothly to its target. In each second, the remaining distance shrinks by the same factor,
// whatever the frame rate is.
void RoomController::MoveCamera() {
    constexpr float followRate = 3;  // per second
    const float progress = 1 - std::exp(-followRate * Time().UnscaledDelta());
    _roomVirtualCamera->SetLocalPosition(Lerp(_roomVirtualCamera->LocalPosition(), CameraTarget(), progress));
}

// The camera follows the pointer a little, so that the player can look around in the room. `_sway` is the
// camera's offset while the pointer is in the upper right corner of the screen.
Vector3 RoomController::CameraTarget() const {
    const Vector2 pointer = PlayerInput().Value("<Pointer>/position");
    // Returns -1 at the left or lower edge of the screen, 0 in its middle, and 1 at the opposite edge.
    const auto fractionFromMiddle = [](float position, float screenSize) {
        return std::clamp(position / screenSize * 2 - 1, -1.f, 1.f);
    };
    const Vector3 pointerFraction{
        fractionFromMiddle(pointer.x, Camera::Screen.x), fractionFromMiddle(pointer.y, Camera::Screen.y)};
    const Vector3 pointerOffset = Scaled(_sway, pointerFraction);
    const Vector3 roomOffset{0, 0, -Room()->ExtraCameraDistance()};
    const Vector3 panelOffset = _isPanelOpen ? _offsetBesidePanel : Vector3{};
    return _cameraOrigin + pointerOffset + roomOffset + panelOffset;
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

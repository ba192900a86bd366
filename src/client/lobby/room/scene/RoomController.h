#pragma once

#include <map>

#include "core/GameInstance.h"
#include "data/heroes/CharacterSkinData.h"
#include "lobby/room/scene/RoomObjectController.h"

namespace Orvanta {

// Shows the player's room in 3D, beside the lobby's stage, with the runners who live there. RoomUI sets its
// level and its runners.
class RoomController final : public Component {
public:
    static RoomController* Instance() { return _instance->Get(); }

    void SetRoomLevel(int level);
    void SetHeroIDs(const std::vector<int>& heroIds);  // PlayersRoom::NoRunner for an empty place
    void SetCameraVisibility(bool visible) { _roomVirtualCamera->SetActive(visible); }
    void SetRoomVisibility(bool visible) { _roomPivot->SetActive(visible); }

    // The camera moves aside if a panel covers the right part of the window.
    void SetPanelOpen(bool isOpen) { _isPanelOpen = isOpen; }

    const RoomObjectController* Room() const;  // null before the first level is set

private:
    void OnCreated() override;
    void OnUpdate() override;
    GameObject& GetOrCreateRunner(int heroId, const CharacterSkinData& skin);
    void MoveCamera();
    Vector3 CameraTarget() const;
    void GreetClickedRunner() const;

    static inline PerGameInstance<Ref<RoomController>> _instance;

    Ref<GameObject> _roomVirtualCamera, _roomPivot, _roomRunners;
    Vector3 _sway{0.5f, 0.25f};               // how far the camera follows the pointer, in cells to each side
    Vector3 _offsetBesidePanel{1.6f, 0, -2};  // the camera's offset while the panel is open
    TEMPLATE_FIELDS(_roomVirtualCamera, _roomPivot, _roomRunners, _sway, _offsetBesidePanel)

    // Rooms and runners are created when they are first needed, and stay in these maps. Unused ones are
    // deactivated.
    struct RoomHeroData {
        std::map<int, Ref<GameObject>> HeroSkins;  // by skin id
    };
    std::map<int, Ref<GameObject>> _roomObjects;  // by level
    std::map<int, RoomHeroData> _roomHeroData;    // by hero id
    int _roomLevel = 1;
    Vector3 _cameraOrigin;  // the camera's position in the smallest room, without any offset
    bool _isPanelOpen = true;
};

}  // namespace Orvanta

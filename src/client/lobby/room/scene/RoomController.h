#pragma once

#include <map>

#include "core/GameInstance.h"
#include "lobby/room/scene/RoomObjectController.h"

namespace Orvanta {

// The player's own room, beside the lobby's stage, and who lives there. RoomUI says which.
class RoomController final : public Component {
public:
    static RoomController* Instance() { return _instance->Get(); }

    void SetRoomLevel(int level);
    void SetHeroIDs(const std::vector<int>& heroIds);  // 0 is an empty place
    void SetCameraVisibility(bool visible) { _roomVirtualCamera->SetActive(visible); }
    void SetRoomVisibility(bool visible) { _roomPivot->SetActive(visible); }

    // Something lies over the right of the picture: the room moves out of its way.
    void SetPanelOpen(bool open) { _panelOpen = open; }

    const RoomObjectController* Room() const;  // none before the first level is set

private:
    void OnCreated() override;
    void OnUpdate() override;
    void LookAround();
    void TouchRunner() const;

    static inline const PerGame<Ref<RoomController>> _instance;

    Ref<GameObject> _roomVirtualCamera, _roomPivot, _roomRunners;
    Vector3 _sway{0.5f, 0.25f};  // cells that the camera follows the pointer, to each side
    Vector3 _besidePanel{1.6f, 0, -2};
    TEMPLATE_FIELDS(_roomVirtualCamera, _roomPivot, _roomRunners, _sway, _besidePanel)

    // All that were ever needed; those that aren't are hidden.
    struct RoomHeroData {
        std::map<int, Ref<GameObject>> HeroSkins;
    };
    std::map<int, Ref<GameObject>> _roomObjects;  // by level
    std::map<int, RoomHeroData> _roomHeroData;
    int _roomLevel = 1;
    Vector3 _cameraPlace;
    bool _panelOpen = true;
};

}  // namespace Orvanta

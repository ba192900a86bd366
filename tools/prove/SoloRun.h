#pragma once

#include <optional>

#include "Run.h"
#include "core/GameInstance.h"
#include "interfaces/Controls.h"
#include "level/format/UserLevelData.h"
#include "level/storage/FolderMapStore.h"
#include "match/NetworkRoomInfo.h"
#include "match/players/InactivePlayer.h"
#include "match/players/Participant.h"
#include "simulation/hero/OVHeroController.h"
#include "tasks/Task.h"

namespace Orvanta {

// A whole match of one runner, whose player does as told.
class SoloRun final : ControlInterface {
public:
    // Until he may run. An edited map has been opened in the level editor and saved again.
    explicit SoloRun(const std::string& map, bool isEdited = false);
    ~SoloRun() override;

    void Play(const Step& step);           // ends early with the run
    bool Matters(const Step& step) const;  // false if it presses what does nothing here

    const UserLevelData& Map() const { return _map; }
    bool IsAtGoal() const;
    bool IsOut() const;  // he has fallen, and begins again
    float Seconds() const;
    int Coins() const;
    Vector2 Place() const;  // where he was last, if he is out
    Vector2 Velocity() const;
    int PressedGroups() const;  // another number for each combination, also of the color

private:
    Vector2 Move() override { return {float(_held.Direction), 0}; }
    bool IsWireHeld() override { return _held.Wire; }
    NetworkRoomInfo SaveInEditor(NetworkRoomInfo room);

    GameInstance _instance;
    const GameInstance::Scope _scope{_instance};
    std::optional<FolderMapStore> _edited;
    UserLevelData _map;
    Step _held;
    Task<std::vector<InactivePlayer>> _match;
    Ref<OVHeroController> _runner;
    Ref<Participant> _player;
    Vector2 _place;  // before the last frame
};

}  // namespace Orvanta

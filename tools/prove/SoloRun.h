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

// A match of a single runner, which is controlled by steps.
class SoloRun final : ControlInterface {
public:
    // Starts the match and waits until the runner can move. If `isEdited` is true, the map is first opened in
    // the level editor and saved again.
    explicit SoloRun(const std::string& map, bool isEdited = false);
    ~SoloRun() override;

    void Play(const Step& step);  // returns early if the runner reaches the goal or dies
    // False if the step presses a control that has no effect at this position.
    bool HasEffect(const Step& step) const;

    const UserLevelData& Map() const { return _map; }
    bool IsAtGoal() const;
    bool IsOut() const;  // the runner has died
    float Seconds() const;
    int Coins() const;
    Vector2 Position() const;  // the last position if the runner has died
    Vector2 Velocity() const;
    // A number that identifies the combination of pressed switches and of the level's colour.
    int PressedGroups() const;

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
    Vector2 _lastPosition;  // the runner's position before the last frame
};

}  // namespace Orvanta

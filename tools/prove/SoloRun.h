#pragma once

#include "Run.h"
#include "core/Peer.h"
#include "level/format/UserLevelData.h"
#include "match/players/InactivePlayer.h"
#include "match/players/Participant.h"
#include "ports/Controls.h"
#include "simulation/hero/OVHeroController.h"
#include "tasks/Task.h"

namespace Orvanta {

// A whole match of one runner, whose player does what he is told.
class SoloRun final : ControlPort {
public:
    explicit SoloRun(const std::string& map);  // until he may run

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

    Peer _peer;
    const Peer::Scope _scope{_peer};
    UserLevelData _map;
    Step _held;
    Task<std::vector<InactivePlayer>> _match;
    Ref<OVHeroController> _runner;
    Ref<Participant> _player;
    Vector2 _place;  // before the last frame
};

}  // namespace Orvanta

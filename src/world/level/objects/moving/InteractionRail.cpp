#include "level/objects/moving/InteractionRail.h"

#include <algorithm>
#include <map>

#include "collision/Collider.h"
#include "data/constants/GamePlayConsts.h"
#include "foundations/DebugPrint.h"
#include "level/objects/moving/Riders.h"
#include "level/objects/vanishing/VanishingObject.h"
#include "level/spawner/LevelSpawner.h"
#include "network/prediction/MovingSolids.h"
#include "objects/GameObject.h"
#include "show/Line.h"
#include "simulation/OV.h"

namespace Orvanta {

REGISTER_COMPONENT(InteractionRail)

void InteractionRail::SetUserData(const UserInteractionRailSave& save) {
    _start = save.Grid;
    _end = save.TargetGrid;
    _mode = save.Mode;
}

void InteractionRail::OnPlaced(LevelSpawner& level, Vector2Int cell) {
    ClockworkObject::OnPlaced(level, cell);
    _from = level.GetInteractionCenter(_start);
    _to = level.GetInteractionCenter(_end);
    Object().Find("End")->SetPosition(_to);
    Line& line = *Object().GetInChildren<Line>();
    const Vector3 behind{0, 0, line.Object().Position().z};
    line.Points = {_from + behind, _to + behind};
    line.Tint = _mode == InteractionRailMode::Slow   ? _slow
                : _mode == InteractionRailMode::Fast ? _fast
                                                     : _normal;
}

float InteractionRail::PatrolTime() const {
    const GamePlayValues& speeds = *DataManager::GamePlay;
    const float speed = _mode == InteractionRailMode::Slow   ? speeds.InteractionRailSpeedSlow
                        : _mode == InteractionRailMode::Fast ? speeds.InteractionRailSpeedFast
                                                             : speeds.InteractionRailSpeedNormal;
    return Distance(_from, _to) / speed;
}

// ---------------------------------------------------------------------------------------- passengers

// If several rails begin, end or have their center on the same cell, the last one in the map counts.
static InteractionRail* Last(const std::vector<InteractionRail*>& rails, const auto& isWanted) {
    const auto found = std::find_if(rails.rbegin(), rails.rend(), isWanted);
    return found == rails.rend() ? nullptr : *found;
}

void InteractionRail::ConnectAll(const LevelSpawner& level, const UserLevelData& map) {
    std::vector<InteractionRail*> rails;
    for (const UserInteractionRailSave& save : map.InteractionRailSaves) {
        const GameObject* object = level.GetInteraction(save.Grid);
        InteractionRail* rail = object ? object->Get<InteractionRail>() : nullptr;
        if (rail && rail->_start != rail->_end) rails.push_back(rail);
    }
    for (const RailConnection& connection : map.RailConnections) {
        const Vector2Int cell = connection.Grid;
        GameObject* object = level.GetInteraction(cell);
        InteractionRail* rail = Last(rails, [cell](const auto* one) { return one->Center() == cell; });
        if (object && rail)
            rail->Carry(*object, connection, rails);
        else
            DebugPrint::LogWarning(
                "LevelSpawner", "No {0} found at {1}, {2}.", object ? "rail" : "interaction", cell.x, cell.y);
    }
}

// Computes the passenger's whole path in advance: rail after rail, until it passes one in the same direction
// for the second time.
void InteractionRail::Carry(
    GameObject& object, const RailConnection& how, const std::vector<InteractionRail*>& rails) {
    if (_passenger) return;  // the map has this connection twice
    _passenger = &object;
    _solid = SolidOf(object);
    _home = _last = object.Position();
    SetReach(object);
    _offset = _home - Lerp(_from, _to, 0.5f);
    _startsOnTouch = how.IsRailStartOnTouch;
    Solids().Add(object);
    if (ClockworkObject* works = object.Get<ClockworkObject>()) works->HangOnRail();

    std::map<std::pair<const InteractionRail*, bool>, float> passes;  // each with its start time
    const InteractionRail* rail = this;
    bool back = how.Mode == RailObjectMode::Reversed;
    _way.Start(back ? _to : _from);
    constexpr size_t longestWay = 200;  // limits the work for malicious maps
    while (passes.size() < longestWay) {
        const auto [pass, isNew] = passes.try_emplace({rail, back}, _way.Seconds());
        if (!isNew) return _way.ReturnTo(pass->second);
        _way.Go(back ? rail->_from : rail->_to, rail->PatrolTime());
        const InteractionRail* next = Last(rails,
            [&](const auto* one) { return back ? one->_end == rail->_start : one->_start == rail->_end; });
        next ? void(rail = next) : void(back = !back);
    }
}

// A passenger that moves from the start of the round begins at the rail's center. One that waits for a rider
// begins at the end of the rail where its path starts.
Vector3 InteractionRail::PlaceAt(float time) const {
    if (!_passenger) return _from;
    return _way.At(_startsOnTouch ? SinceSetOff().value_or(0) : time + PatrolTime() / 2) + _offset;
}

void InteractionRail::Rest() {
    if (_passenger) Solids().Teleport(*_passenger, _last = _home);
}

void InteractionRail::Work(float time) {
    if (OV::CurrentPhase() == GamePhase::POTG) return;  // nothing may pass behind the winner
    if (!_passenger || Distance(_passenger->Position(), _last) > 0.001f) return;  // it has left the rail
    const VanishingObject* prize = _passenger->Get<VanishingObject>();
    if (prize && prize->IsGoing()) return;  // it stays where it was taken until it disappears
    if (_startsOnTouch && !SinceSetOff() && _solid && !FindRiders(*_solid).empty()) SetOff();
    _last = PlaceAt(time);
    MoveWithRiders(*_passenger, _solid.Get(), _last);
}

}  // namespace Orvanta

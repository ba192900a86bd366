#include "level/objects/moving/InteractionRail.h"

#include <algorithm>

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
    _startCell = save.Grid;
    _endCell = save.TargetGrid;
    _mode = save.Mode;
}

void InteractionRail::OnPlaced(LevelSpawner& level, Vector2Int cell) {
    ClockworkObject::OnPlaced(level, cell);
    _startPosition = level.GetInteractionCenter(_startCell);
    _endPosition = level.GetInteractionCenter(_endCell);
    Object().Find("End")->SetPosition(_endPosition);
    Line& line = *Object().GetInChildren<Line>();
    const Vector3 depth{0, 0, line.Object().Position().z};
    line.Points = {_startPosition + depth, _endPosition + depth};
    line.Tint = LineColor();
}

Color InteractionRail::LineColor() const {
    switch (_mode) {
        case InteractionRailMode::Slow:
            return _slow;
        case InteractionRailMode::Fast:
            return _fast;
        default:
            return _normal;
    }
}

float InteractionRail::Speed() const {
    const GamePlayValues& speeds = *DataManager::GamePlay;
    switch (_mode) {
        case InteractionRailMode::Slow:
            return speeds.InteractionRailSpeedSlow;
        case InteractionRailMode::Fast:
            return speeds.InteractionRailSpeedFast;
        default:
            return speeds.InteractionRailSpeedNormal;
    }
}

float InteractionRail::PatrolTime() const {
    return Distance(_startPosition, _endPosition) / Speed();
}

// ---------------------------------------------------------------------------------------- passengers

// Returns the last rail for which `matches` returns true, or null. So if several rails begin, end or have
// their center on the same cell, the last one in the map counts.
static InteractionRail* FindRail(const std::vector<InteractionRail*>& rails, const auto& matches) {
    const auto found = std::find_if(rails.rbegin(), rails.rend(), matches);
    return found == rails.rend() ? nullptr : *found;
}

void InteractionRail::ConnectAll(const LevelSpawner& level, const UserLevelData& map) {
    std::vector<InteractionRail*> rails;
    for (const UserInteractionRailSave& save : map.InteractionRailSaves) {
        const GameObject* object = level.GetInteraction(save.Grid);
        InteractionRail* rail = object ? object->Get<InteractionRail>() : nullptr;
        if (!rail) continue;
        // The editor creates no rails without a length, but maps can come from other players.
        const bool hasLength = rail->_startCell != rail->_endCell;
        if (hasLength) rails.push_back(rail);
    }
    for (const RailConnection& connection : map.RailConnections) {
        const Vector2Int cell = connection.Grid;  // of the passenger, and of the center of its rail
        GameObject* passenger = level.GetInteraction(cell);
        InteractionRail* rail =
            FindRail(rails, [cell](const InteractionRail* other) { return other->CenterCell() == cell; });
        if (!passenger)
            DebugPrint::LogWarning("LevelSpawner",
                "Can't attach an object to a rail: no object is at {0}, {1}.", cell.x, cell.y);
        else if (!rail)
            DebugPrint::LogWarning("LevelSpawner",
                "Can't attach an object to a rail: no rail has its center at {0}, {1}.", cell.x, cell.y);
        else
            rail->Attach(*passenger, connection, rails);
    }
}

void InteractionRail::Attach(
    GameObject& passenger, const RailConnection& connection, const std::vector<InteractionRail*>& rails) {
    if (_passenger) return;  // the map has this connection twice
    _passenger = &passenger;
    _passengerSolid = FindSolid(passenger);
    SetColliderBounds(passenger);
    _initialPosition = _lastPosition = passenger.Position();
    _offset = _initialPosition - Lerp(_startPosition, _endPosition, 0.5f);
    _startsOnTouch = connection.IsRailStartOnTouch;
    const bool isBackward = connection.Mode == RailObjectMode::Reversed;
    _path = FindPath(isBackward, rails);
    Solids().Add(passenger);
    if (ClockworkObject* clockwork = passenger.Get<ClockworkObject>()) clockwork->OnAttachedToRail(*this);
}

// Computes the passenger's whole path in advance. The path follows one rail after the other, until it reaches
// a rail for the second time in the same direction. From there on, the path repeats.
LoopingPath InteractionRail::FindPath(bool isBackward, const std::vector<InteractionRail*>& rails) const {
    struct Section {
        const InteractionRail* Rail;
        bool IsBackward;
        float StartTime;
    };
    // This limit is enough for 300 rails, which is the most that the editor allows: a path passes each rail
    // once in each direction. In malicious maps with more rails, the passenger jumps back to the start after
    // this many sections.
    constexpr size_t maxSections = 600;
    std::vector<Section> sections;  // the rails that the path has followed so far
    LoopingPath path;
    path.Start(isBackward ? _endPosition : _startPosition);
    const InteractionRail* rail = this;
    while (sections.size() < maxSections) {
        const auto previousPass = std::ranges::find_if(sections,
            [&](const Section& section) { return section.Rail == rail && section.IsBackward == isBackward; });
        if (previousPass != sections.end()) {
            path.LoopFrom(previousPass->StartTime);
            break;
        }
        sections.push_back({rail, isBackward, path.LastStopTime()});
        path.AddStop(isBackward ? rail->_startPosition : rail->_endPosition, rail->PatrolTime());
        // A passenger that moves backward leaves a rail at its start, and enters the next one at its end.
        const InteractionRail* next = FindRail(rails, [&](const InteractionRail* other) {
            return isBackward ? other->_endCell == rail->_startCell : other->_startCell == rail->_endCell;
        });
        if (next)
            rail = next;
        else
            isBackward = !isBackward;  // the passenger turns round at the end of the track
    }
    return path;
}

// `_path` starts at one end of the rail. A passenger that an agent has to set off waits there. Any other
// passenger is at the rail's center when the round begins, as if it had already travelled for `timeToCenter`.
Vector3 InteractionRail::PositionAt(float time) const {
    if (!_passenger) return _startPosition;
    const float timeToCenter = PatrolTime() / 2;
    const float pathTime = _startsOnTouch ? ActionTime().value_or(0) : time + timeToCenter;
    return _path.PositionAt(pathTime) + _offset;
}

void InteractionRail::Reset() {
    if (!_passenger) return;
    _lastPosition = _initialPosition;
    Solids().Teleport(*_passenger, _initialPosition);
}

bool InteractionRail::CanMovePassenger() const {
    constexpr float tolerance = 0.001f;
    if (OV::CurrentPhase() == GamePhase::POTG) return false;  // nothing may pass behind the winner
    const bool isOnRail = _passenger && Distance(_passenger->Position(), _lastPosition) <= tolerance;
    if (!isOnRail) return false;
    // A passenger that runners can take, such as a coin, stays where it was taken until it disappears.
    const VanishingObject* vanishing = _passenger->Get<VanishingObject>();
    return !vanishing || !vanishing->IsDisappearing();
}

void InteractionRail::Update(float time) {
    if (!CanMovePassenger()) return;
    const bool isWaiting = _startsOnTouch && !ActionTime();
    if (isWaiting && _passengerSolid && !FindRiders(*_passengerSolid).empty()) StartAction();
    _lastPosition = PositionAt(time);
    MoveWithRiders(*_passenger, _passengerSolid.Get(), _lastPosition);
}

}  // namespace Orvanta

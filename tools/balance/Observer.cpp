#include "Observer.h"

#include <algorithm>
#include <cmath>

#include "core/Random.h"
#include "core/Text.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemData.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

namespace {
constexpr int Second = 60;  // frames
// A runner who stays in an area of this size is stuck. It is high, because stuck runners may jump at a wall.
constexpr Vector2 StuckWithin{2.5f, 7};
}  // namespace

void Observer::Add(const std::string& name, double value, double count) {
    _figures.Add(name, value, count);
    _figures.Add(name + '@' + _map, value, count);
}

// Draws four different items, all with the same probability.
void Observer::GiveOneItemEach(uint64_t seed, int always) {
    std::vector<int> items;
    for (const auto& [id, item] : DataManager::Items) items.push_back(id);
    Random random(seed);
    for (int i = 0; i < 4; ++i) {
        const auto drawn = i == 0 && always ? std::ranges::find(items, always)
                                            : items.begin() + random.Int(0, int(items.size()));
        _assignedItems[PlayerRef::FromId(int((seed + uint64_t(i)) % 4))] = *drawn;
        items.erase(drawn);
    }
}

void Observer::OnEvent(const ItemManagerEvent& event) {
    if (event.EventType == ItemManagerEvent::E::Acquire) _runnersWithNewItem.push_back(event.PlayerRef);
}

void Observer::Update() {
    ++_frame;
    for (const PlayerRef player : std::exchange(_runnersWithNewItem, {})) {
        OVHeroController* runner = AgentManager::Get(player);
        if (!runner || !_assignedItems.contains(player)) continue;
        runner->ItemCoolDownTimer = {};
        runner->SetItem(DataManager::Items[_assignedItems[player]], 1, false);
    }

    const GamePhase before = std::exchange(_phase, OV::CurrentPhase());
    if (_phase == GamePhase::Running && before != _phase) BeginRound();
    if (before == GamePhase::Running && _phase != before) EndRound();
    if (_phase != GamePhase::Running) return;
    const std::vector<OVHeroController*> all = AgentManager::AllAgents();
    if (all.empty()) return;
    if (!_firstDeathFrame && all.size() < _runners.size()) _firstDeathFrame = _frame;
    for (auto& [player, state] : _runners)
        if (!AgentManager::Get(player) && !std::exchange(state.IsGone, true))
            _figures.Add(NameWithPosition("gone ", state.LastPosition), 1);
    for (const OVHeroController* runner : all) UpdateRunner(*runner, int(all.size()));
    _leaders.push_back(all.front()->GetPlayerRef());
}

void Observer::BeginRound() {
    if (!_matchStart) _matchStart = _frame;
    _roundStart = _lastEventFrame = _frame;
    _firstDeathFrame = _uneventfulFrames = 0;
    _leaders.clear();
    _runners.clear();
    for (const OVHeroController* runner : AgentManager::AllAgents()) {
        Runner& state = _runners[runner->GetPlayerRef()];
        state = {.Hp = runner->CurrentHp,
            .Rank = runner->Rank,
            .AreaPosition = runner->Object().Position(),
            .InAreaSince = _frame};
    }
}

void Observer::UpdateRunner(const OVHeroController& runner, int runners) {
    Runner& state = _runners[runner.GetPlayerRef()];
    const bool hadItem = std::exchange(state.HasItem, runner.FullItem());
    const bool gotItem = state.HasItem && !hadItem;
    const float hp = std::exchange(state.Hp, runner.CurrentHp);
    const int rank = std::exchange(state.Rank, runner.Rank);
    // Smaller losses of health come from the dead zone, and don't count as an event.
    if (gotItem || std::abs(hp - state.Hp) > 1 || rank != state.Rank) RecordEvent();
    if (runners == 4)
        Add(rank == 4 ? "items a minute, last" : "items a minute, places 1 to 3", gotItem, 1. / Second / 60);
    CheckWhetherStuck(runner, state);
    TimeLeg(runner, state);
}

// Measures how long a runner takes from one checkpoint to the next.
void Observer::TimeLeg(const OVHeroController& runner, Runner& state) {
    const int from = std::exchange(state.CheckPoint, runner.CheckPointIndex);
    if (from < 0 || from == state.CheckPoint) return;
    const int began = std::exchange(state.LastCheckPointFrame, _frame);
    if (!began) return;
    const double seconds = double(_frame - began) / Second;
    const std::string leg = Format("leg {0} {1}", _map, from + 1);
    _figures.Add(leg, seconds);
    if (const Participant* player = PlayerManager::Get(runner.GetPlayerRef()))
        _figures.Add(leg + ' ' + DataManager::GetHero(player->HeroID)->FullName(), seconds);
}

void Observer::RecordEvent() {
    const int empty = _frame - std::exchange(_lastEventFrame, _frame);
    if (empty > 5 * Second) _uneventfulFrames += empty;
}

void Observer::CheckWhetherStuck(const OVHeroController& runner, Runner& state) {
    const Vector3 here = state.LastPosition = runner.Object().Position();
    const Vector3 away = here - state.AreaPosition;
    if (std::abs(away.x) > StuckWithin.x || std::abs(away.y) > StuckWithin.y) {
        state.AreaPosition = here;
        state.InAreaSince = _frame;
        return;
    }
    const int stands = _frame - state.InAreaSince;
    _longestStand = std::max(_longestStand, stands);
    if (stands >= 2 * Second)
        _figures.Add(NameWithPosition("stuck ", state.AreaPosition), 1. / Second, stands == 2 * Second);
}

// Rounds the position, so that events at nearby positions are counted together.
std::string Observer::NameWithPosition(const char* event, Vector3 place) const {
    const auto near = [](float cell) { return int(std::round(cell / 4)) * 4; };
    return Format("{0}{1} ({2}, {3})", event, _map, near(place.x), near(place.y));
}

void Observer::EndRound() {
    if (_leaders.empty()) return;
    RecordEvent();
    const double length = _frame - _roundStart;
    const PlayerRef winner = _leaders.back();
    Add("round, s", length / Second);
    Add("rounds over within 30 s, %", length < 30 * Second ? 100 : 0);
    Add("leader at half time wins, %", _leaders[_leaders.size() / 2] == winner ? 100 : 0);
    int changes = 0;
    for (size_t i = Second; i < _leaders.size(); i += Second) changes += _leaders[i] != _leaders[i - Second];
    Add("lead changes a minute", changes, length / Second / 60);
    Add("time in which nothing happens, %", 100. * _uneventfulFrames, length);
    if (_runners.size() < 4 || !_firstDeathFrame) return;
    Add("first death after, s", double(_firstDeathFrame - _roundStart) / Second);
    Add("then he waits, s", double(_frame - _firstDeathFrame) / Second);
}

void Observer::AddResult(const std::vector<InactivePlayer>& places) {
    Add("match, s", double(_frame - _matchStart) / Second);
    Add("matches with who stands for 5 s, %", _longestStand >= 5 * Second ? 100 : 0);
    Add("matches with who stands for 10 s, %", _longestStand >= 10 * Second ? 100 : 0);
    for (const InactivePlayer& one : places) {
        const int won = &one == &places[0];
        Add("hero " + DataManager::GetHero(one.HeroID)->FullName(), won ? 100 : 0);
        _figures.Add(Format("seat {0}", one.PlayerRef.Id()), won);
        if (const auto item = _assignedItems.find(one.PlayerRef); item != _assignedItems.end())
            _figures.Add("item " + DataManager::Items[item->second].Name(), won);
    }
}

}  // namespace Orvanta

/*
 * Turns a running match into statistics, frame by frame. Update first swaps newly acquired items
 * for the assigned ones, then follows the phase: BeginRound resets the state of the round,
 * UpdateRunner compares each runner with the frame before, and EndRound adds the results of the
 * round. AddResult adds what concerns the whole match and has to come after the last update. Times
 * are counted in frames and converted when they are added. A share in percent is mostly stored as
 * 100 or 0 for each case, so that the average is the percentage.
 */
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
// A runner who stays in an area of this size is stuck. The area is high, because stuck runners may jump at a
// wall.
constexpr Vector2 StuckWithin{2.5f, 7};
}  // namespace

// Adds the value twice, for example as "round, s" and as "round, s@Canyon", for the total column
// of the report and for the one of the map.
void Observer::Add(const std::string& name, double value, double count) {
    _figures.Add(name, value, count);
    _figures.Add(name + '@' + _map, value, count);
}

// Draws four different items with the same probability, apart from the fixed one.
void Observer::GiveOneItemEach(uint64_t seed, int fixedItem) {
    std::vector<int> items;
    for (const auto& [id, item] : DataManager::Items) items.push_back(id);
    Random random(seed);
    // The seed shifts the seats: with seed 6, the draws go to the players 2, 3, 0 and 1. The fixed
    // item is always the first draw, so it changes its seat from match to match. Erasing a drawn
    // item keeps the four different.
    for (int i = 0; i < 4; ++i) {
        const auto drawn = i == 0 && fixedItem ? std::ranges::find(items, fixedItem)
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
    // The list is emptied before the loop, so an event that arrives during SetItem goes into the
    // new list and doesn't change the one that is being walked.
    for (const PlayerRef player : std::exchange(_runnersWithNewItem, {})) {
        OVHeroController* runner = AgentManager::Get(player);
        if (!runner || !_assignedItems.contains(player)) continue;
        runner->ItemCoolDownTimer = {};
        runner->SetItem(DataManager::Items[_assignedItems[player]], 1, false);
    }

    // Keeps the old phase for the two comparisons below, so that a round begins and ends once, at
    // the change.
    const GamePhase previousPhase = std::exchange(_phase, OV::CurrentPhase());
    if (_phase == GamePhase::Running && previousPhase != _phase) BeginRound();
    if (previousPhase == GamePhase::Running && _phase != previousPhase) EndRound();
    if (_phase != GamePhase::Running) return;
    const std::vector<OVHeroController*> runners = AgentManager::AllAgents();
    if (runners.empty()) return;
    // `_runners` still contains those who have died, so fewer current runners than entries means a
    // death. 0 stands for no death so far.
    if (!_firstDeathFrame && runners.size() < _runners.size()) _firstDeathFrame = _frame;
    for (auto& [player, state] : _runners)
        if (!AgentManager::Get(player) && !std::exchange(state.IsGone, true))
            _figures.Add(NameWithPosition("gone ", state.LastPosition), 1);
    for (const OVHeroController* runner : runners) UpdateRunner(*runner, int(runners.size()));
    _leaders.push_back(runners.front()->GetPlayerRef());
}

void Observer::BeginRound() {
    // Set in the first round only. 0 can mean "not yet", because Update has counted at least one
    // frame by now.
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

void Observer::UpdateRunner(const OVHeroController& runner, int runnerCount) {
    Runner& state = _runners[runner.GetPlayerRef()];
    // std::exchange stores the new value and returns the one of the previous frame, here and for
    // the health and rank below.
    const bool hadItem = std::exchange(state.HasItem, runner.FullItem());
    const bool gotItem = state.HasItem && !hadItem;
    const float hp = std::exchange(state.Hp, runner.CurrentHp);
    const int rank = std::exchange(state.Rank, runner.Rank);
    // Smaller losses of health come from the dead zone, and don't count as an event.
    if (gotItem || std::abs(hp - state.Hp) > 1 || rank != state.Rank) RecordEvent();
    // The count is the time of one frame in minutes, 1/3600, so the average is items per minute
    // and runner. Four items in 3600 frames give 4 / 1 = 4. Frames with fewer than four runners
    // are left out, since the places would mean something else.
    if (runnerCount == 4)
        Add(rank == 4 ? "items a minute, last" : "items a minute, places 1 to 3", gotItem, 1. / Second / 60);
    CheckWhetherStuck(runner, state);
    RecordLegTime(runner, state);
}

// Measures how long a runner takes from one checkpoint to the next.
void Observer::RecordLegTime(const OVHeroController& runner, Runner& state) {
    const int passedCheckPoint = std::exchange(state.CheckPoint, runner.CheckPointIndex);
    // Skips the first frame of a runner, when the index is still -1, and frames in which no
    // checkpoint was passed.
    if (passedCheckPoint < 0 || passedCheckPoint == state.CheckPoint) return;
    const int legStart = std::exchange(state.LastCheckPointFrame, _frame);
    // The first checkpoint only starts the clock. If a runner passes one in frame 600 and the next
    // in frame 900, the leg took 300 / 60 = 5 seconds.
    if (!legStart) return;
    const double seconds = double(_frame - legStart) / Second;
    const std::string leg = Format("leg {0} {1}", _map, passedCheckPoint + 1);
    _figures.Add(leg, seconds);
    if (const Participant* player = PlayerManager::Get(runner.GetPlayerRef()))
        _figures.Add(leg + ' ' + DataManager::GetHero(player->HeroID)->FullName(), seconds);
}

void Observer::RecordEvent() {
    const int framesWithoutEvent = _frame - std::exchange(_lastEventFrame, _frame);
    // A long gap counts in full, not just the part beyond five seconds: 360 frames add 360, and
    // 300 add nothing.
    if (framesWithoutEvent > 5 * Second) _uneventfulFrames += framesWithoutEvent;
}

void Observer::CheckWhetherStuck(const OVHeroController& runner, Runner& state) {
    // The position is stored before the early return below, because Update needs the latest one
    // when the runner is gone.
    const Vector3 here = state.LastPosition = runner.Object().Position();
    const Vector3 away = here - state.AreaPosition;
    if (std::abs(away.x) > StuckWithin.x || std::abs(away.y) > StuckWithin.y) {
        state.AreaPosition = here;
        state.InAreaSince = _frame;
        return;
    }
    const int stuckFrames = _frame - state.InAreaSince;
    _longestStand = std::max(_longestStand, stuckFrames);
    // From the 120th frame on, each frame adds 1/60 second, but the count rises only in that
    // frame. The total is thus the time after the first two seconds, and the count is the number
    // of times a runner got stuck.
    if (stuckFrames >= 2 * Second)
        _figures.Add(NameWithPosition("stuck ", state.AreaPosition), 1. / Second, stuckFrames == 2 * Second);
}

// Rounds the position, so that events at nearby positions are counted together.
std::string Observer::NameWithPosition(const char* event, Vector3 position) const {
    // Rounds to multiples of 4: 13 becomes 12, and 14 becomes 16.
    const auto round = [](float coordinate) { return int(std::round(coordinate / 4)) * 4; };
    return Format("{0}{1} ({2}, {3})", event, _map, round(position.x), round(position.y));
}

void Observer::EndRound() {
    if (_leaders.empty()) return;
    // Closes the last gap, so that a quiet stretch before the end of the round is counted too.
    RecordEvent();
    const double length = _frame - _roundStart;
    const PlayerRef winner = _leaders.back();
    Add("round, s", length / Second);
    Add("rounds over within 30 s, %", length < 30 * Second ? 100 : 0);
    Add("leader at half time wins, %", _leaders[_leaders.size() / 2] == winner ? 100 : 0);
    int changes = 0;
    // Compares the leaders at moments one second apart, so a lead that is lost and regained in
    // between isn't a change.
    for (size_t i = Second; i < _leaders.size(); i += Second) changes += _leaders[i] != _leaders[i - Second];
    Add("lead changes a minute", changes, length / Second / 60);
    // With the length as the count, long rounds weigh more in the average than short ones.
    Add("time in which nothing happens, %", 100. * _uneventfulFrames, length);
    // The times around the first death are left out for rounds with fewer than four runners or
    // without a death.
    if (_runners.size() < 4 || !_firstDeathFrame) return;
    Add("first death after, s", double(_firstDeathFrame - _roundStart) / Second);
    Add("from then to the end, s", double(_frame - _firstDeathFrame) / Second);
}

void Observer::AddResult(const std::vector<InactivePlayer>& places) {
    Add("match, s", double(_frame - _matchStart) / Second);
    Add("matches with a 5 s standstill, %", _longestStand >= 5 * Second ? 100 : 0);
    Add("matches with a 10 s standstill, %", _longestStand >= 10 * Second ? 100 : 0);
    for (const InactivePlayer& participant : places) {
        const bool hasWon = &participant == &places[0];
        Add("hero " + DataManager::GetHero(participant.HeroID)->FullName(), hasWon ? 100 : 0);
        // Seats and items store 1 or 0 instead of 100 or 0, because their list in the report
        // multiplies by 100 itself.
        _figures.Add(Format("seat {0}", participant.PlayerRef.Id()), hasWon);
        if (const auto item = _assignedItems.find(participant.PlayerRef); item != _assignedItems.end())
            _figures.Add("item " + DataManager::Items[item->second].Name(), hasWon);
    }
}

}  // namespace Orvanta

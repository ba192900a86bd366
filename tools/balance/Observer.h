#pragma once

#include <map>
#include <vector>

#include "Figures.h"
#include "core/Vector.h"
#include "effects/items/ItemEvents.h"
#include "match/phases/GamePhase.h"
#include "match/players/InactivePlayer.h"

namespace Orvanta {

class OVHeroController;

// Watches a match and adds its statistics to `figures`.
class Observer final : Listener<ItemManagerEvent> {
public:
    Observer(const std::string& map, Figures& figures) : _map(map), _figures(figures) { StartListening(); }

    // Makes each runner get items of only one kind. If `fixedItem` isn't 0, one runner gets this item. Call
    // this before the match.
    void GiveOneItemEach(uint64_t seed, int fixedItem = 0);
    void Update();  // call after each frame
    void AddResult(const std::vector<InactivePlayer>& places);

private:
    struct Runner {
        float Hp = 0;
        int Rank = 0;
        bool HasItem = false;
        Vector3 AreaPosition;  // the runner has stayed near this position
        int InAreaSince = 0;   // the frame in which the runner came there
        Vector3 LastPosition;  // in the latest frame, or before the runner died
        bool IsGone = false;
        int CheckPoint = -1;          // index of the runner's next checkpoint
        int LastCheckPointFrame = 0;  // the frame in which the runner passed the previous checkpoint, or 0
    };

    void OnEvent(const ItemManagerEvent& event) override;
    void BeginRound();
    void UpdateRunner(const OVHeroController& runner, int runnerCount);
    void RecordEvent();
    void CheckWhetherStuck(const OVHeroController& runner, Runner& state);
    void RecordLegTime(const OVHeroController& runner, Runner& state);
    void EndRound();
    std::string NameWithPosition(const char* event, Vector3 position) const;
    void Add(const std::string& name, double value, double count = 1);

    const std::string _map;
    Figures& _figures;
    std::map<PlayerRef, int> _assignedItems;
    std::vector<PlayerRef> _runnersWithNewItem;  // those who have got an item since the last update

    // All times are in frames.
    int _frame = 0, _matchStart = 0, _longestStand = 0;
    GamePhase _phase = GamePhase::None;

    // The state of the current round.
    int _roundStart = 0, _firstDeathFrame = 0, _lastEventFrame = 0, _uneventfulFrames = 0;
    std::map<PlayerRef, Runner> _runners;
    std::vector<PlayerRef> _leaders;  // the leading runner in each frame of the round
};

}  // namespace Orvanta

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

    // Call before the match; one runner gets `always`, if it isn't 0.
    void GiveOneItemEach(uint64_t seed, int always = 0);
    void Look();  // call after each frame
    void Count(const std::vector<InactivePlayer>& places);

private:
    struct Runner {
        float Hp = 0;
        int Rank = 0;
        bool HasItem = false;
        Vector3 Place;  // the runner has stayed near this position
        int Since = 0;  // the frame in which the runner came there
        Vector3 Last;   // the runner's last position
        bool IsGone = false;
        int CheckPoint = -1;  // index of the runner's next checkpoint
        int PassedAt = 0;     // the frame in which the runner passed the previous checkpoint, or 0
    };

    void OnEvent(const ItemManagerEvent& event) override;
    void BeginRound();
    void LookAt(const OVHeroController& runner, int runners);
    void SomethingHappens();
    void LookWhetherStuck(const OVHeroController& runner, Runner& known);
    void TimeLeg(const OVHeroController& runner, Runner& known);
    void EndRound();
    std::string NameOf(const char* event, Vector3 place) const;
    void Add(const std::string& name, double value, double count = 1);

    const std::string _map;
    Figures& _figures;
    std::map<PlayerRef, int> _onlyItem;
    std::vector<PlayerRef> _hasDrawn;  // runners who have got an item in this frame

    // All times are in frames.
    int _frame = 0, _begin = 0, _longestStand = 0;
    GamePhase _phase = GamePhase::None;

    // The state of the current round.
    int _roundBegin = 0, _firstDeath = 0, _lastEvent = 0, _emptyFrames = 0;
    std::map<PlayerRef, Runner> _runners;
    std::vector<PlayerRef> _leaders;  // the leading runner in each frame of the round
};

}  // namespace Orvanta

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

// Watches a match and adds up what there was to see.
class Observer final : Listener<ItemManagerEvent> {
public:
    Observer(const std::string& map, Figures& figures) : _map(map), _figures(figures) { StartListening(); }

    void GiveOneItemEach(uint64_t seed, int always = 0);  // before the match; somebody gets that one
    void Look();                          // after each frame
    void Count(const std::vector<InactivePlayer>& places);

private:
    struct Runner {
        float Hp = 0;
        int Rank = 0;
        bool HasItem = false;
        Vector3 Place;  // near which he has been
        int Since = 0;  // since that frame
        Vector3 Last;   // where he was seen last
        bool IsGone = false;
        int CheckPoint = -1;  // for which he heads
        int PassedAt = 0;     // the one before, in that frame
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
    std::vector<PlayerRef> _hasDrawn;  // in this frame

    // In frames, as all times here.
    int _frame = 0, _begin = 0, _longestStand = 0;
    GamePhase _phase = GamePhase::None;

    // Of this round.
    int _roundBegin = 0, _firstDeath = 0, _lastEvent = 0, _emptyFrames = 0;
    std::map<PlayerRef, Runner> _runners;
    std::vector<PlayerRef> _leaders;  // one for each frame
};

}  // namespace Orvanta

#pragma once

#include <vector>

#include "core/GameInstance.h"
#include "level/objects/SharedLevelState.h"
#include "network/ReplicatedArray.h"

namespace Orvanta {

class ClockworkObject;

// Since when the things of the level work, and since when somebody has set some of them off: all that peers have to share of
// them. Part of the level's scene. Every peer builds the same objects in the same order, so they go by their numbers.
class LevelClock final : public NetworkBehaviour, Listeners<GamePhaseChangedEvent, PlatformObjectEvent> {
public:
    static inline const PerGame<Ref<LevelClock>> Instance;

    int Add(ClockworkObject& object);                                           // its number
    int SetOffAt(int number) const { return _works[size_t(number)].SetOffAt; }  // the tick; 0: nobody has
    // The authority's word counts. Elsewhere it is a guess, for the sake of the peer's own runner.
    void SetOff(int number);
    void CallOff(int number);

private:
    void OnCreated() override { *Instance = this; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    int TickOrder() const override { return 1; }  // runners have moved by then, and are taken along
    void Tick() override;
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void OnEvent(const PlatformObjectEvent& event) override;
    static bool IsSeen(const ClockworkObject& object, Vector3 place);
    void Begin(int tick);
    void OnBegun();
    void OnSetOffChanged();

    Replicated<int> _begun{this, "_begun", &LevelClock::OnBegun};  // the tick; 0: everything rests
    // Of the object of that number, the tick.
    ReplicatedArray<int, MostShared> _setOff{this, "_setOff", &LevelClock::OnSetOffChanged};

    struct Work {
        Ref<ClockworkObject> Object;
        Vector3 Place;  // where it stands since it worked last
        int SetOffAt = 0;
        bool IsGuess = false;
    };
    std::vector<Work> _works;
};

}  // namespace Orvanta

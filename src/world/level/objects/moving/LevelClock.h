#pragma once

#include <vector>

#include "core/GameInstance.h"
#include "level/objects/SharedLevelState.h"
#include "network/ReplicatedArray.h"

namespace Orvanta {

class ClockworkObject;

// Calls the clockwork objects of a level in each tick. It replicates only when the round began and when
// objects were set off, from which the objects compute the rest. Part of the level's scene. Every peer
// creates the same objects in the same order, so a number identifies each object.
class LevelClock final : public NetworkBehaviour, Listeners<GamePhaseChangedEvent, PlatformObjectEvent> {
public:
    static inline const PerGame<Ref<LevelClock>> Instance;

    int Add(ClockworkObject& object);                                           // returns the object's number
    int SetOffAt(int number) const { return _works[size_t(number)].SetOffAt; }  // 0 if it isn't
    // Clients only predict this for their own runner. The authority's state replaces the prediction.
    void SetOff(int number);
    void CallOff(int number);

private:
    void OnCreated() override { *Instance = this; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    int TickOrder() const override { return 1; }  // after the runners, so that objects can carry them
    void Tick() override;
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void OnEvent(const PlatformObjectEvent& event) override;
    static bool IsSeen(const ClockworkObject& object, Vector3 place);
    void Begin(int tick);
    void OnBegun();
    void OnSetOffChanged();

    Replicated<int> _begun{this, "_begun", &LevelClock::OnBegun};  // the tick; 0 before and after a round
    // The tick in which the object with this number was set off, or 0.
    ReplicatedArray<int, MostShared> _setOff{this, "_setOff", &LevelClock::OnSetOffChanged};

    struct Work {
        Ref<ClockworkObject> Object;
        Vector3 Place;  // where it was when it last worked
        int SetOffAt = 0;
        bool IsGuess = false;
    };
    std::vector<Work> _works;
};

}  // namespace Orvanta

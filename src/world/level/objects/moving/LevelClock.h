#pragma once

#include <vector>

#include "core/GameInstance.h"
#include "level/objects/SharedLevelState.h"
#include "network/ReplicatedArray.h"

namespace Orvanta {

class ClockworkObject;

// Updates the clockwork objects of a level in each tick. The clock replicates the start times of the round
// and of the objects' actions. From these times, every peer computes the objects' states by itself. Every
// peer creates the same objects in the same order, so an object has the same number on all peers. Each scene
// in which levels are played has this component.
class LevelClock final : public NetworkBehaviour, Listeners<GamePhaseChangedEvent, PlatformObjectEvent> {
public:
    static inline PerGameInstance<Ref<LevelClock>> Instance;

    static constexpr int NoTick = 0;  // stands for the start of an action or round that hasn't started

    int Register(ClockworkObject& object);  // returns the object's number
    // Returns the tick in which the object's action started, or NoTick if it has none.
    int ActionStartTick(int number) const { return _entries[size_t(number)].ActionStartTick; }
    // These functions start and end the action of an object. On a client, this is only a prediction until the
    // authority's state arrives.
    void StartAction(int number);
    void EndAction(int number);

private:
    void OnCreated() override { *Instance = this; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    int TickOrder() const override { return 1; }  // after the runners, so that objects can carry them
    void Tick() override;
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void OnEvent(const PlatformObjectEvent& event) override;
    bool IsRoundRunning() const { return _startTick != NoTick; }
    void SetStartTick(int tick);
    void EndMispredictedActions(int currentTick);
    void OnStartTickChanged();
    void OnActionsChanged();

    // The tick in which the round began. NoTick before and after the round.
    Replicated<int> _startTick{this, "_startTick", &LevelClock::OnStartTickChanged};
    // The tick in which the action of the object with this number started; NoTick if it has none.
    ReplicatedArray<int, MaxSharedObjects> _actionStartTicks{
        this, "_actionStartTicks", &LevelClock::OnActionsChanged};

    struct Entry {
        Ref<ClockworkObject> Object;
        Vector3 LastPosition;  // where the object was at its last update
        int ActionStartTick = NoTick;
        bool IsPredicted = false;  // on a client: the authority hasn't confirmed the action yet

        bool IsInAction() const { return ActionStartTick != NoTick; }
        void EndAction() {
            ActionStartTick = NoTick;
            IsPredicted = false;
        }
    };
    std::vector<Entry> _entries;
};

}  // namespace Orvanta

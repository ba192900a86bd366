#pragma once

#include <memory>
#include <vector>

#include "network/prediction/Prediction.h"

namespace Orvanta {

class ReceivedStates;

// The runners that a client predicts, because its player controls them. Usually there is one. There is none
// while the player has no runner.
class PredictedRunners {
public:
    // Starts the prediction of an object from its newest received state. Ignores objects without a movement
    // step, and those that another peer controls.
    void Add(NetworkObject& object, SessionClock& clock, ReceivedStates& states);
    void Remove(NetworkId id);
    bool Has(NetworkId id) const;

    void EndTick();
    void Correct(ReceivedStates& states);  // with the newest state of each runner
    bool AreRerunning() const;             // true while past ticks run again

    // Saves the state and the pose of all predicted runners. The destructor restores them.
    class ScopedRestore {
    public:
        explicit ScopedRestore(PredictedRunners& runners);
        ~ScopedRestore();

    private:
        PredictedRunners& _runners;
        std::vector<std::pair<NetworkId, Prediction::Snapshot>> _snapshots;
    };

private:
    std::vector<std::unique_ptr<Prediction>> _predictions;
};

}  // namespace Orvanta

#pragma once

#include <memory>
#include <vector>

#include "network/prediction/Prediction.h"

namespace Orvanta {

class ReceivedStates;

// The runners that a client predicts: the one that its player controls, or none for a while.
class PredictedRunners {
public:
    // Starts the prediction of an object from its newest received state. Ignores objects without a movement
    // step, and those that another peer controls.
    void Add(NetworkObject& object, SessionClock& clock, ReceivedStates& states);
    void Remove(NetworkId id);
    bool Has(NetworkId id) const;

    void EndTick();
    void Correct(ReceivedStates& states);
    bool AreRerunning() const;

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

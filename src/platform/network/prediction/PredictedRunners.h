#pragma once

#include <memory>
#include <vector>

#include "network/prediction/Prediction.h"

namespace Orvanta {

class ReceivedStates;

// The runners that a client's player controls: one, or none for a while.
class PredictedRunners {
public:
    // Begins with the newest state of an object that has a movement step and is predicted here.
    void Add(NetworkObject& object, SessionClock& clock, ReceivedStates& states);
    void Remove(NetworkId id);
    bool Has(NetworkId id) const;

    void EndTick();
    void Correct(ReceivedStates& states);
    bool AreRerunning() const;

    // Undoes what is done to them in its scope.
    class Untouched {
    public:
        explicit Untouched(PredictedRunners& runners);
        ~Untouched();

    private:
        PredictedRunners& _runners;
        std::vector<std::pair<NetworkId, Prediction::Snapshot>> _before;
    };

private:
    std::vector<std::unique_ptr<Prediction>> _predictions;
};

}  // namespace Orvanta

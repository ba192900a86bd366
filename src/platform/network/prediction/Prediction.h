#pragma once

#include <array>
#include <span>
#include <vector>

#include "core/Quaternion.h"
#include "core/Vector.h"
#include "network/PlayerRef.h"
#include "network/prediction/MovementStep.h"
#include "network/prediction/MovingSolids.h"

namespace Orvanta {

class NetworkObject;
class NetworkTransform;
class SessionClock;
struct PropertyInfo;

// Predicts the runner that this client's player controls: records its last ticks, and corrects them when the
// authority's state for one of these ticks arrives.
class Prediction {
public:
    Prediction(NetworkObject& runnerObject, AnyMovementStep& step, SessionClock& clock);
    ~Prediction();

    NetworkId RunnerId() const;
    void RunStep();
    void EndTick();
    // Compares the authority's state at the end of a tick with what this client predicted for that tick. If
    // the predicted movement was right, only adopts the authority's values of the properties that the
    // movement step doesn't compute. Otherwise, goes back to the authority's state and runs all later ticks
    // again.
    void Correct(int tick, std::span<const uint32_t> state);
    bool IsRerunning() const { return _isRerunning; }

    // The part of the runner's state that a movement step can change, at one moment.
    struct Snapshot {
        std::vector<uint32_t> words;  // the replicated state, then MovementStep::Fields
        Vector3 position;
        Quaternion rotation;
    };
    Snapshot TakeSnapshot() const;
    void Restore(const Snapshot& snapshot);  // doesn't restore MovementStep::Fields

private:
    static constexpr int RecordedTicks = 64;
    // How to compare a predicted word of the state with the authority's word. NotPredicted is for words that
    // the movement step doesn't compute, so a difference doesn't mean that the movement was predicted
    // wrongly.
    enum class Comparison : uint8_t { NotPredicted, Exact, Float, Thousandths };

    // What code outside of the movement step has changed on the runner between two snapshots.
    struct OutsideChange {
        std::vector<std::pair<size_t, uint32_t>> words;  // index and new value
        Vector3 movement;
        bool hasTurned = false;
        Quaternion rotation;
    };
    struct Record {
        int tick = 0;
        bool hasStep = true;  // whether the movement step ran in this tick
        OutsideChange outsideChangeBeforeStep, outsideChangeAfterStep;
        Snapshot end;  // the runner at the end of the tick
    };

    static Comparison ComparisonOf(const PropertyInfo& property);
    static bool Differs(Comparison comparison, uint32_t predictedWord, uint32_t authorityWord);
    static OutsideChange Difference(const Snapshot& previous, const Snapshot& current);
    void Apply(const OutsideChange& change);
    void RepeatMovement(Vector3 movement);
    void SetWord(size_t index, uint32_t value);
    Record* FindRecord(int tick);
    Record& FindOrAddRecord(int tick);
    bool MovementDiffers(const Snapshot& predicted, std::span<const uint32_t> state) const;
    void AdoptUnpredictedValues(int tick, std::span<const uint32_t> state);
    void AdoptWord(size_t index, int firstTick, uint32_t wrongWord, uint32_t correctWord);
    void Rerun(int tick, std::span<const uint32_t> state);
    void ResetTo(int tick, std::span<const uint32_t> state);
    void RerunTick(int tick, MovingSolids::ScopedRewind& rewind);

    NetworkObject& _runnerObject;
    AnyMovementStep& _step;
    SessionClock& _clock;
    NetworkTransform* _transform;
    std::vector<Comparison> _comparisonMethods;  // one for each word of the state
    std::array<Record, RecordedTicks> _records;
    // The runner after the last step or tick. What differs now was changed by other code.
    Snapshot _lastKnownSnapshot;
    bool _hasStepped = false;  // in this tick
    bool _isRerunning = false;
};

}  // namespace Orvanta

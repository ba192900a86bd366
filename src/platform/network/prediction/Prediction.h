#pragma once

#include <array>
#include <span>
#include <vector>

#include "core/Quaternion.h"
#include "core/Vector.h"
#include "network/PlayerRef.h"
#include "network/prediction/MovementStep.h"

namespace Orvanta {

class NetworkObject;
class NetworkTransform;
class SessionClock;

// Predicts the runner that this client's player controls: records its last ticks, and corrects them when the
// authority's state of one of them arrives.
class Prediction {
public:
    Prediction(NetworkObject& runner, AnyMovementStep& step, SessionClock& clock);
    ~Prediction();

    NetworkId Runner() const;
    void RunStep();
    void EndTick();
    // Compares the authority's state at the end of a tick with the record of that tick. If the properties
    // that movement computes match, takes over the others. If not, goes back to the authority's state and
    // runs all steps since then again.
    void Correct(int tick, std::span<const uint32_t> state);
    bool IsRerunning() const { return _rerunning; }

    // The runner at one moment, as far as its step can change it.
    struct Snapshot {
        std::vector<uint32_t> words;  // the replicated state, then the Fields of the step
        Vector3 position;
        Quaternion rotation;
    };
    Snapshot Look() const;
    void PutBack(const Snapshot& before);  // without the Fields of the step

private:
    static constexpr int Ticks = 64;
    enum class Word : uint8_t { Rules, Exact, Float, Thousandths };

    // What code outside of the step has changed on the runner: words of the state or the fields, its
    // position, its rotation.
    struct Change {
        std::vector<std::pair<size_t, uint32_t>> words;
        Vector3 moved;
        bool turned = false;
        Quaternion rotation;
    };
    struct Record {
        int tick = 0;
        bool stepped = true;
        Change before, after;  // before and after the step of this tick
        Snapshot end;
    };

    static Change Difference(const Snapshot& before, const Snapshot& now);
    void Apply(const Change& change);
    void Carry(Vector3 way);
    void SetWord(size_t index, uint32_t value);
    Record* Find(int tick);
    Record& Open(int tick);
    bool MovedOtherwise(const Snapshot& record, std::span<const uint32_t> state) const;
    void TakeRules(int tick, std::span<const uint32_t> state);
    void Rerun(int tick, std::span<const uint32_t> state);

    NetworkObject& _runner;
    AnyMovementStep& _step;
    SessionClock& _clock;
    NetworkTransform* _transform;
    std::vector<Word> _kinds;  // of each word of the state
    std::array<Record, Ticks> _records;
    Snapshot _last;         // when it was last recorded; other code has changed what differs now
    bool _stepped = false;  // whether the step has run in this tick
    bool _rerunning = false;
};

}  // namespace Orvanta

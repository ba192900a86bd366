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

// Keeps a client's own runner in the present: records its last ticks, and corrects them when the authority
// tells how one of them really ended.
class Prediction {
public:
    Prediction(NetworkObject& runner, AnyMovementStep& step, SessionClock& clock);
    ~Prediction();

    NetworkId Runner() const;
    void RunStep();
    void EndTick();
    // Compares the authority's state at the end of a tick with the record of that tick. What the movement step
    // doesn't compute is taken over; if anything else is wrong, the steps since then run again.
    void Correct(int tick, std::span<const uint32_t> state);
    bool IsRerunning() const { return _rerunning; }

    // Everything of the runner that its step reads and writes.
    struct Snapshot {
        std::vector<uint32_t> words;  // its state, then the fields of its step
        Vector3 position;
        Quaternion rotation;
    };
    Snapshot Look() const;
    void PutBack(const Snapshot& before);  // all but the fields

private:
    static constexpr int Ticks = 64;
    enum class Word : uint8_t { Rules, Exact, Float, Thousandths };

    // What others did to the runner: what they set, how far they moved it, where they turned it.
    struct Change {
        std::vector<std::pair<size_t, uint32_t>> words;
        Vector3 moved;
        bool turned = false;
        Quaternion rotation;
    };
    struct Record {
        int tick = 0;
        bool stepped = true;
        Change before, after;  // its step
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
    std::vector<Word> _kinds;  // of the words of its state
    std::array<Record, Ticks> _records;
    Snapshot _last;         // as the records know it; what differs from it now, others did
    bool _stepped = false;  // in this tick
    bool _rerunning = false;
};

}  // namespace Orvanta

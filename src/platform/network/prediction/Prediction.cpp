#include "network/prediction/Prediction.h"

#include "collision/CapsuleMover.h"
#include "network/NetworkObject.h"
#include "network/NetworkTransform.h"
#include "network/session/SessionClock.h"
#include "objects/GameObject.h"

namespace Orvanta {

void AnyMovementStep::Run() {
    if (_prediction)
        _prediction->RunStep();
    else
        Step();
}

Prediction::Prediction(NetworkObject& runnerObject, AnyMovementStep& step, SessionClock& clock)
    : _runnerObject(runnerObject),
      _step(step),
      _clock(clock),
      _transform(runnerObject.Object().Get<NetworkTransform>()) {
    _step._prediction = this;
    _comparisonMethods.resize(runnerObject.State().size());
    runnerObject.VisitProperties([this](size_t offset, const PropertyInfo& property) {
        std::fill_n(_comparisonMethods.begin() + ptrdiff_t(offset), property.Words, ComparisonOf(property));
    });
    _lastKnownSnapshot = TakeSnapshot();
}

Prediction::~Prediction() {
    _step._prediction = nullptr;
}

Prediction::Comparison Prediction::ComparisonOf(const PropertyInfo& property) {
    const bool isPredicted = property.ComputedBy == ComputedBy::Movement;
    if (!isPredicted) return Comparison::NotPredicted;
    switch (property.KindOfValue) {
        case ValueKind::Exact:
            return Comparison::Exact;
        case ValueKind::Floats:
            return Comparison::Float;
        case ValueKind::Thousandths:
            return Comparison::Thousandths;
    }
    return Comparison::Exact;
}

NetworkId Prediction::RunnerId() const {
    return _runnerObject.Id();
}

// ------------------------------------------------------------------------------------------ record

Prediction::Snapshot Prediction::TakeSnapshot() const {
    const std::span<const uint32_t> state = _runnerObject.State();
    const std::span<const std::byte> stepFields = _step.FieldBytes();
    Snapshot snapshot{.words = {state.begin(), state.end()},
        .position = _runnerObject.Object().Position(),
        .rotation = _runnerObject.Object().Rotation()};
    // In `words`, the fields of the movement step follow the replicated state.
    const size_t fieldWords = (stepFields.size() + 3) / 4;  // rounded up
    snapshot.words.resize(state.size() + fieldWords);
    std::memcpy(snapshot.words.data() + state.size(), stepFields.data(), stepFields.size());
    return snapshot;
}

Prediction::OutsideChange Prediction::Difference(const Snapshot& previous, const Snapshot& current) {
    OutsideChange change;
    for (size_t i = 0; i < current.words.size(); ++i)
        if (previous.words[i] != current.words[i]) change.words.emplace_back(i, current.words[i]);
    change.movement = current.position - previous.position;
    change.hasTurned = current.rotation != previous.rotation;
    change.rotation = current.rotation;
    return change;
}

// Changes one word of the runner's replicated state or of the movement step's fields. `index` is the position
// of this word in Snapshot::words.
void Prediction::SetWord(size_t index, uint32_t value) {
    const std::span<uint32_t> state = _runnerObject.MutableState();
    if (index < state.size()) {
        state[index] = value;
        return;
    }
    const std::span<std::byte> stepFields = _step.FieldBytes();
    const size_t byteOffset = (index - state.size()) * sizeof value;
    const size_t bytesLeft = stepFields.size() - byteOffset;  // can be less than a word
    const size_t byteCount = std::min(sizeof value, bytesLeft);
    std::memcpy(stepFields.data() + byteOffset, &value, byteCount);
}

void Prediction::Apply(const OutsideChange& change) {
    for (const auto& [index, value] : change.words) SetWord(index, value);
    if (change.movement != Vector3{}) RepeatMovement(change.movement);
    if (change.hasTurned) _runnerObject.Object().SetRotation(change.rotation);
}

// Called when a tick runs again. Repeats a movement that the movement step didn't cause, such as a push. The
// runner may now start from another position, so an obstacle may be in its way.
void Prediction::RepeatMovement(Vector3 movement) {
    constexpr float maxPush = 1;  // in a tick; a longer movement is a teleport
    CapsuleMover* mover = _runnerObject.Object().Get<CapsuleMover>();
    const bool isPush = movement.Length() < maxPush;
    _runnerObject.Object().Translate(mover && isPush ? mover->AllowedMove(movement) : movement);
}

void Prediction::Restore(const Snapshot& snapshot) {
    std::copy_n(snapshot.words.begin(), _runnerObject.State().size(), _runnerObject.MutableState().begin());
    _runnerObject.Object().SetPose(snapshot.position, snapshot.rotation);
}

Prediction::Record* Prediction::FindRecord(int tick) {
    Record& record = _records[size_t(tick) % RecordedTicks];
    return record.tick == tick ? &record : nullptr;
}

Prediction::Record& Prediction::FindOrAddRecord(int tick) {
    if (Record* record = FindRecord(tick)) return *record;
    return _records[size_t(tick) % RecordedTicks] = Record{tick};
}

// First records what other code has changed on the runner since the last snapshot, so that this change can be
// repeated if the tick has to run again. Then runs the movement step.
void Prediction::RunStep() {
    FindOrAddRecord(_clock.Tick()).outsideChangeBeforeStep = Difference(_lastKnownSnapshot, TakeSnapshot());
    _step.Step();
    _hasStepped = true;
    _lastKnownSnapshot = TakeSnapshot();
}

void Prediction::EndTick() {
    Record& record = FindOrAddRecord(_clock.Tick());
    record.hasStep = _hasStepped;
    record.end = TakeSnapshot();
    record.outsideChangeAfterStep = Difference(_lastKnownSnapshot, record.end);
    _lastKnownSnapshot = record.end;
    _hasStepped = false;
}

// -------------------------------------------------------------------------------------- correction

void Prediction::Correct(int tick, std::span<const uint32_t> state) {
    const Record* record = FindRecord(tick);
    const bool isMovementCorrect = record && !MovementDiffers(record->end, state);
    if (isMovementCorrect)
        AdoptUnpredictedValues(tick, state);
    else
        Rerun(tick, state);
}

bool Prediction::MovementDiffers(const Snapshot& predicted, std::span<const uint32_t> state) const {
    for (size_t i = 0; i < state.size(); ++i)
        if (Differs(_comparisonMethods[i], predicted.words[i], state[i])) return true;
    return false;
}

bool Prediction::Differs(Comparison comparison, uint32_t predictedWord, uint32_t authorityWord) {
    if (predictedWord == authorityWord) return false;
    switch (comparison) {
        case Comparison::NotPredicted:
            return false;
        case Comparison::Exact:
            return true;
        case Comparison::Float: {
            constexpr float tolerance = 0.002f;
            const float difference =
                std::bit_cast<float>(predictedWord) - std::bit_cast<float>(authorityWord);
            const bool isClose = std::abs(difference) <= tolerance;  // false if one of them isn't a number
            return !isClose;
        }
        case Comparison::Thousandths: {
            constexpr int64_t tolerance = 2;
            const int64_t predictedCount = int32_t(predictedWord), authorityCount = int32_t(authorityWord);
            return std::abs(predictedCount - authorityCount) > tolerance;
        }
    }
    return true;
}

// Adopts the authority's values of the properties that the movement step doesn't compute (ComputedBy::Rules).
void Prediction::AdoptUnpredictedValues(int tick, std::span<const uint32_t> state) {
    const Record& record = *FindRecord(tick);
    for (size_t i = 0; i < state.size(); ++i) {
        const uint32_t predicted = record.end.words[i];
        if (_comparisonMethods[i] == Comparison::NotPredicted && predicted != state[i])
            AdoptWord(i, tick, predicted, state[i]);
    }
}

// Replaces a wrong word of the state in the record of `firstTick` and in all later records, and then on the
// runner. Stops at the first record in which the word has another value, because this client has changed it
// again in that tick.
void Prediction::AdoptWord(size_t index, int firstTick, uint32_t wrongWord, uint32_t correctWord) {
    for (int tick = firstTick; tick <= _clock.Tick(); ++tick) {
        Record* record = FindRecord(tick);
        if (!record) continue;
        if (record->end.words[index] != wrongWord) return;
        record->end.words[index] = correctWord;
    }
    _lastKnownSnapshot.words[index] = correctWord;
    if (_runnerObject.State()[index] == wrongWord) _runnerObject.MutableState()[index] = correctWord;
}

// Goes back to the authority's state at the end of a tick, and runs the ticks since then again.
void Prediction::Rerun(int tick, std::span<const uint32_t> state) {
    const int currentTick = _clock.Tick();
    // Other code may have changed the runner since the last step or tick. Apply this change again at the end.
    const OutsideChange outsideChange = Difference(_lastKnownSnapshot, TakeSnapshot());
    if (_transform) _transform->BeginCorrection();
    _isRerunning = true;
    ResetTo(tick, state);
    MovingSolids::ScopedRewind rewind(Solids());
    const int oldestRecordedTick = currentTick - RecordedTicks + 1;
    const int firstTick = std::max(tick + 1, oldestRecordedTick);  // older ones have no record any more
    for (int pastTick = firstTick; pastTick <= currentTick; ++pastTick) RerunTick(pastTick, rewind);
    _isRerunning = false;
    _lastKnownSnapshot = TakeSnapshot();
    Apply(outsideChange);  // after the snapshot, so that the next tick records it as a change by other code
    if (_transform) _transform->EndCorrection();
}

// Sets the runner to the state that the authority had at the end of the given tick.
void Prediction::ResetTo(int tick, std::span<const uint32_t> state) {
    const SessionClock::ScopedTick pastTick(_clock, tick);
    std::copy(state.begin(), state.end(), _runnerObject.MutableState().begin());
    // If there is no record of the tick, MovementStep::Fields keeps its current values. This happens when the
    // runner has just been spawned, or if the tick is too long ago.
    if (const Record* record = FindRecord(tick))
        for (size_t i = state.size(); i < record->end.words.size(); ++i) SetWord(i, record->end.words[i]);
    _runnerObject.RestoreState();
    FindOrAddRecord(tick).end = TakeSnapshot();
}

// Runs a past tick of the runner again, with the moving solids where they were in that tick.
void Prediction::RerunTick(int tick, MovingSolids::ScopedRewind& rewind) {
    const SessionClock::ScopedTick pastTick(_clock, tick);
    // In each tick, the runners move before the solids. So during the movement step, the solids are still
    // where they were at the end of the previous tick.
    rewind.MoveSolidsTo(tick - 1);
    // If this client didn't predict the runner in this tick, there is no record of it. Then only the movement
    // step runs.
    Record& record = FindOrAddRecord(tick);
    Apply(record.outsideChangeBeforeStep);
    if (record.hasStep) _step.Step();
    rewind.MoveSolidsTo(tick);
    Apply(record.outsideChangeAfterStep);
    _runnerObject.StoreState();
    record.end = TakeSnapshot();
}

}  // namespace Orvanta

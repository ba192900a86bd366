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

Prediction::Prediction(NetworkObject& runner, AnyMovementStep& step, SessionClock& clock)
    : _runner(runner),
      _step(step),
      _clock(clock),
      _transform(runner.Object().Get<NetworkTransform>()) {
    _step._prediction = this;
    _wordKinds.resize(runner.State().size());
    runner.VisitProperties([this](size_t offset, const PropertyInfo& property) {
        std::fill_n(_wordKinds.begin() + ptrdiff_t(offset), property.Words, KindOf(property));
    });
    _lastSnapshot = TakeSnapshot();
}

Prediction::~Prediction() {
    _step._prediction = nullptr;
}

Prediction::WordKind Prediction::KindOf(const PropertyInfo& property) {
    if (property.By == ComputedBy::Rules) return WordKind::NotPredicted;
    switch (property.Numbers) {
        case ValueKind::Exact:
            return WordKind::Exact;
        case ValueKind::Floats:
            return WordKind::Float;
        case ValueKind::Thousandths:
            return WordKind::Thousandths;
    }
    return WordKind::Exact;
}

NetworkId Prediction::RunnerId() const {
    return _runner.Id();
}

// ------------------------------------------------------------------------------------------ record

Prediction::Snapshot Prediction::TakeSnapshot() const {
    const std::span<const uint32_t> state = _runner.State();
    const std::span<const std::byte> fields = _step.FieldBytes();
    Snapshot snapshot{.words = {state.begin(), state.end()},
        .position = _runner.Object().Position(),
        .rotation = _runner.Object().Rotation()};
    const size_t fieldWords = (fields.size() + 3) / 4;  // rounded up
    snapshot.words.resize(state.size() + fieldWords);
    std::memcpy(snapshot.words.data() + state.size(), fields.data(), fields.size());
    return snapshot;
}

Prediction::Change Prediction::Difference(const Snapshot& previous, const Snapshot& current) {
    Change change;
    for (size_t i = 0; i < current.words.size(); ++i)
        if (previous.words[i] != current.words[i]) change.words.emplace_back(i, current.words[i]);
    change.movement = current.position - previous.position;
    change.hasTurned = current.rotation != previous.rotation;
    change.rotation = current.rotation;
    return change;
}

// Sets one word of a snapshot on the runner. A snapshot consists of the replicated state and then the Fields
// of the movement step, so the index says to which of them the word belongs.
void Prediction::SetWord(size_t index, uint32_t value) {
    const std::span<uint32_t> state = _runner.MutableState();
    if (index < state.size()) {
        state[index] = value;
        return;
    }
    const std::span<std::byte> fields = _step.FieldBytes();
    const size_t byteOffset = (index - state.size()) * sizeof value;
    const size_t bytesLeft = fields.size() - byteOffset;  // less than a word at the end of the Fields
    const size_t byteCount = std::min(sizeof value, bytesLeft);
    std::memcpy(fields.data() + byteOffset, &value, byteCount);
}

void Prediction::Apply(const Change& change) {
    for (const auto& [index, value] : change.words) SetWord(index, value);
    if (change.movement != Vector3{}) RepeatMovement(change.movement);
    if (change.hasTurned) _runner.Object().SetRotation(change.rotation);
}

// Called when a tick runs again. Repeats a movement that other code than the movement step caused, such as a
// push. The runner may now start from another position, so an obstacle may be in its way.
void Prediction::RepeatMovement(Vector3 movement) {
    constexpr float maxPush = 1;  // in a tick; a longer movement is a teleport
    CapsuleMover* mover = _runner.Object().Get<CapsuleMover>();
    const bool isPush = movement.Length() < maxPush;
    _runner.Object().Translate(mover && isPush ? mover->AllowedMove(movement) : movement);
}

void Prediction::Restore(const Snapshot& snapshot) {
    std::copy_n(snapshot.words.begin(), _runner.State().size(), _runner.MutableState().begin());
    _runner.Object().SetPose(snapshot.position, snapshot.rotation);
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
    FindOrAddRecord(_clock.Tick()).beforeStep = Difference(_lastSnapshot, TakeSnapshot());
    _step.Step();
    _hasStepped = true;
    _lastSnapshot = TakeSnapshot();
}

void Prediction::EndTick() {
    Record& record = FindOrAddRecord(_clock.Tick());
    record.hasStep = _hasStepped;
    record.end = TakeSnapshot();
    record.afterStep = Difference(_lastSnapshot, record.end);
    _lastSnapshot = record.end;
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
    for (size_t i = 0; i < state.size(); ++i) {
        const bool isIdentical = predicted.words[i] == state[i];
        if (!isIdentical && Differs(_wordKinds[i], predicted.words[i], state[i])) return true;
    }
    return false;
}

bool Prediction::Differs(WordKind kind, uint32_t predictedWord, uint32_t authorityWord) {
    switch (kind) {
        case WordKind::NotPredicted:
            return false;
        case WordKind::Exact:
            return predictedWord != authorityWord;
        case WordKind::Float: {
            constexpr float tolerance = 0.002f;
            const float difference =
                std::bit_cast<float>(predictedWord) - std::bit_cast<float>(authorityWord);
            const bool isClose = std::abs(difference) <= tolerance;  // false if one of them isn't a number
            return !isClose;
        }
        case WordKind::Thousandths: {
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
        if (_wordKinds[i] == WordKind::NotPredicted && predicted != state[i])
            AdoptWord(i, tick, predicted, state[i]);
    }
}

// Replaces a wrong word of the state in the record of `firstTick` and in all later records, and then on the
// runner. Stops at a record with another value, because there this client has changed the word again.
void Prediction::AdoptWord(size_t index, int firstTick, uint32_t wrongWord, uint32_t correctWord) {
    for (int tick = firstTick; tick <= _clock.Tick(); ++tick) {
        Record* record = FindRecord(tick);
        if (!record) continue;
        if (record->end.words[index] != wrongWord) return;
        record->end.words[index] = correctWord;
    }
    _lastSnapshot.words[index] = correctWord;
    if (_runner.State()[index] == wrongWord) _runner.MutableState()[index] = correctWord;
}

// Goes back to the authority's state at the end of a tick, and runs the ticks since then again.
void Prediction::Rerun(int tick, std::span<const uint32_t> state) {
    const int currentTick = _clock.Tick();
    // Remember what other code has changed since the last step or tick, to apply it again at the end.
    const Change changeByOtherCode = Difference(_lastSnapshot, TakeSnapshot());
    if (_transform) _transform->BeginCorrection();
    _isRerunning = true;
    ResetTo(tick, state);
    MovingSolids::Rewind solids(Solids());
    const int oldestRecordedTick = currentTick - RecordedTicks + 1;
    const int firstTick = std::max(tick + 1, oldestRecordedTick);
    for (int pastTick = firstTick; pastTick <= currentTick; ++pastTick) RerunTick(pastTick, solids);
    _isRerunning = false;
    _lastSnapshot = TakeSnapshot();
    Apply(changeByOtherCode);
    if (_transform) _transform->EndCorrection();
}

// Sets the runner to the state that the authority had at the end of the given tick.
void Prediction::ResetTo(int tick, std::span<const uint32_t> state) {
    const SessionClock::TickOverride pastTick(_clock, tick);
    std::copy(state.begin(), state.end(), _runner.MutableState().begin());
    // If there is no record of the tick, the Fields keep their current values. This happens when the runner
    // has just been spawned, or if the tick is too long ago.
    if (const Record* record = FindRecord(tick))
        for (size_t i = state.size(); i < record->end.words.size(); ++i) SetWord(i, record->end.words[i]);
    _runner.RestoreState();
    FindOrAddRecord(tick).end = TakeSnapshot();
}

// Runs a past tick of the runner again, with the moving solids where they were in that tick.
void Prediction::RerunTick(int tick, MovingSolids::Rewind& solids) {
    const SessionClock::TickOverride pastTick(_clock, tick);
    // In each tick, the runners move before the solids. So during the movement step, the solids are still
    // where they were at the end of the previous tick.
    solids.To(tick - 1);
    // If this client didn't predict the runner in this tick, a record is added. It says that the movement
    // step ran, and that other code changed nothing.
    Record& record = FindOrAddRecord(tick);
    Apply(record.beforeStep);
    if (record.hasStep) _step.Step();
    solids.To(tick);
    Apply(record.afterStep);
    _runner.StoreState();
    record.end = TakeSnapshot();
}

}  // namespace Orvanta

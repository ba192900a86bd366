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
    _wordKinds.resize(runner.State().size(), WordKind::Rules);
    runner.VisitProperties([this](size_t offset, const PropertyInfo& property) {
        if (property.By == ComputedBy::Rules) return;
        const WordKind kind = property.Numbers == ValueKind::Floats        ? WordKind::Float
                              : property.Numbers == ValueKind::Thousandths ? WordKind::Thousandths
                                                                           : WordKind::Exact;
        std::fill_n(_wordKinds.begin() + ptrdiff_t(offset), property.Words, kind);
    });
    _lastSnapshot = TakeSnapshot();
}

Prediction::~Prediction() {
    _step._prediction = nullptr;
}

NetworkId Prediction::RunnerId() const {
    return _runner.Id();
}

// ------------------------------------------------------------------------------------------ record

Prediction::Snapshot Prediction::TakeSnapshot() const {
    const std::span<const uint32_t> state = _runner.State();
    const std::span<const std::byte> fields = _step.FieldBytes();
    Snapshot snapshot{{state.begin(), state.end()}, _runner.Object().Position(), _runner.Object().Rotation()};
    const size_t fieldWords = (fields.size() + 3) / 4;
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

void Prediction::SetWord(size_t index, uint32_t value) {
    const std::span<uint32_t> state = _runner.MutableState();
    if (index < state.size()) {
        state[index] = value;
        return;
    }
    const std::span<std::byte> fields = _step.FieldBytes();
    const size_t at = (index - state.size()) * sizeof value;
    std::memcpy(fields.data() + at, &value, std::min(sizeof value, fields.size() - at));
}

void Prediction::Apply(const Change& change) {
    for (const auto& [index, value] : change.words) SetWord(index, value);
    if (change.movement != Vector3{}) RepeatMovement(change.movement);
    if (change.hasTurned) _runner.Object().SetRotation(change.rotation);
}

// Repeats a movement that other code caused, such as a push. The runner may start from another position this
// time, and something may be in its way.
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
    if (record && !MovementDiffers(record->end, state))
        AdoptRules(tick, state);
    else
        Rerun(tick, state);
}

bool Prediction::MovementDiffers(const Snapshot& predicted, std::span<const uint32_t> state) const {
    constexpr float tolerance = 0.002f;
    for (size_t i = 0; i < state.size(); ++i) {
        const uint32_t here = predicted.words[i], there = state[i];
        if (here == there) continue;
        switch (_wordKinds[i]) {
            case WordKind::Rules:
                break;
            case WordKind::Exact:
                return true;
            case WordKind::Float:
                if (!(std::abs(std::bit_cast<float>(here) - std::bit_cast<float>(there)) <= tolerance))
                    return true;
                break;
            case WordKind::Thousandths:
                if (std::abs(int64_t(int32_t(here)) - int32_t(there)) > int64_t(tolerance * 1000))
                    return true;
                break;
        }
    }
    return false;
}

// Adopts the authority's values of the properties that movement doesn't compute.
void Prediction::AdoptRules(int tick, std::span<const uint32_t> state) {
    for (size_t i = 0; i < state.size(); ++i) {
        const uint32_t predicted = FindRecord(tick)->end.words[i];
        if (_wordKinds[i] == WordKind::Rules && predicted != state[i])
            AdoptWord(i, tick, predicted, state[i]);
    }
}

// Corrects one word of the state in the records from `tick` on, up to the tick in which this client changed
// the word again.
void Prediction::AdoptWord(size_t index, int tick, uint32_t predicted, uint32_t correct) {
    for (int later = tick; later <= _clock.Tick(); ++later) {
        Record* record = FindRecord(later);
        if (!record) continue;
        if (record->end.words[index] != predicted) return;
        record->end.words[index] = correct;
    }
    _lastSnapshot.words[index] = correct;
    if (_runner.State()[index] == predicted) _runner.MutableState()[index] = correct;
}

void Prediction::Rerun(int tick, std::span<const uint32_t> state) {
    const int currentTick = _clock.Tick();
    const Change sinceLastTick = Difference(_lastSnapshot, TakeSnapshot());
    if (_transform) _transform->BeginCorrection();
    _isRerunning = true;
    ResetTo(tick, state);
    MovingSolids::Rewind solids(Solids());
    for (int past = std::max(tick, currentTick - RecordedTicks) + 1; past <= currentTick; ++past)
        RerunTick(past, solids);
    _isRerunning = false;
    _lastSnapshot = TakeSnapshot();
    Apply(sinceLastTick);
    if (_transform) _transform->EndCorrection();
}

// Puts the runner into the authority's state at the end of a tick.
void Prediction::ResetTo(int tick, std::span<const uint32_t> state) {
    const SessionClock::TickOverride pastTick(_clock, tick);
    std::copy(state.begin(), state.end(), _runner.MutableState().begin());
    // Without a record of the tick, the Fields keep their current values: the runner has just been spawned,
    // or the tick is too long ago.
    if (const Record* record = FindRecord(tick))
        for (size_t i = state.size(); i < record->end.words.size(); ++i) SetWord(i, record->end.words[i]);
    _runner.RestoreState();
    FindOrAddRecord(tick).end = TakeSnapshot();
}

void Prediction::RerunTick(int tick, MovingSolids::Rewind& solids) {
    const SessionClock::TickOverride pastTick(_clock, tick);
    solids.To(tick - 1);
    // A tick without a record ran only on the authority. Assume that the movement step ran once, and that
    // other code changed nothing.
    Record& record = FindOrAddRecord(tick);
    Apply(record.beforeStep);
    if (record.hasStep) _step.Step();
    solids.To(tick);
    Apply(record.afterStep);
    _runner.StoreState();
    record.end = TakeSnapshot();
}

}  // namespace Orvanta

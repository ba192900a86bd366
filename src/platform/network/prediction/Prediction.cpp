#include "network/prediction/Prediction.h"

#include "collision/CapsuleMover.h"
#include "network/NetworkObject.h"
#include "network/NetworkTransform.h"
#include "network/prediction/MovingSolids.h"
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
    _kinds.resize(runner.State().size());
    runner.VisitProperties([this](size_t first, const PropertyInfo& property) {
        if (property.By == ComputedBy::Rules) return;
        const Word kind = property.Numbers == NumbersAs::Floats        ? Word::Float
                          : property.Numbers == NumbersAs::Thousandths ? Word::Thousandths
                                                                       : Word::Exact;
        std::fill_n(_kinds.begin() + ptrdiff_t(first), property.Words, kind);
    });
    _last = Look();
}

Prediction::~Prediction() {
    _step._prediction = nullptr;
}

NetworkId Prediction::Runner() const {
    return _runner.Id();
}

// ------------------------------------------------------------------------------------------ record

Prediction::Snapshot Prediction::Look() const {
    const std::span<const uint32_t> state = _runner.State();
    const std::span<const std::byte> fields = _step.FieldBytes();
    Snapshot now{{state.begin(), state.end()}, _runner.Object().Position(), _runner.Object().Rotation()};
    now.words.resize(state.size() + (fields.size() + 3) / 4);
    std::memcpy(now.words.data() + state.size(), fields.data(), fields.size());
    return now;
}

Prediction::Change Prediction::Difference(const Snapshot& before, const Snapshot& now) {
    Change change;
    for (size_t i = 0; i < now.words.size(); ++i)
        if (before.words[i] != now.words[i]) change.words.emplace_back(i, now.words[i]);
    change.moved = now.position - before.position;
    change.turned = now.rotation != before.rotation;
    change.rotation = now.rotation;
    return change;
}

void Prediction::SetWord(size_t index, uint32_t value) {
    const std::span<uint32_t> state = _runner.WriteState();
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
    if (change.moved != Vector3{}) Carry(change.moved);
    if (change.turned) _runner.Object().SetRotation(change.rotation);
}

// Repeats a movement that other code caused, such as a push. The runner may start from another position this
// time, and something may be in its way.
void Prediction::Carry(Vector3 way) {
    constexpr float furthest = 1;  // in a tick; a longer way is a teleport
    CapsuleMover* mover = _runner.Object().Get<CapsuleMover>();
    _runner.Object().Translate(mover && way.Length() < furthest ? mover->AllowedMove(way) : way);
}

void Prediction::PutBack(const Snapshot& before) {
    std::copy_n(before.words.begin(), _runner.State().size(), _runner.WriteState().begin());
    _runner.Object().SetPose(before.position, before.rotation);
}

Prediction::Record* Prediction::Find(int tick) {
    Record& record = _records[size_t(tick) % Ticks];
    return record.tick == tick ? &record : nullptr;
}

Prediction::Record& Prediction::Open(int tick) {
    if (Record* known = Find(tick)) return *known;
    return _records[size_t(tick) % Ticks] = Record{tick};
}

void Prediction::RunStep() {
    Open(_clock.Tick()).before = Difference(_last, Look());
    _step.Step();
    _stepped = true;
    _last = Look();
}

void Prediction::EndTick() {
    Record& record = Open(_clock.Tick());
    record.stepped = std::exchange(_stepped, false);
    const Snapshot now = Look();
    record.after = Difference(_last, now);
    record.end = _last = now;
}

// -------------------------------------------------------------------------------------- correction

void Prediction::Correct(int tick, std::span<const uint32_t> state) {
    const Record* record = Find(tick);
    if (record && !MovedOtherwise(record->end, state))
        TakeRules(tick, state);
    else
        Rerun(tick, state);
}

bool Prediction::MovedOtherwise(const Snapshot& record, std::span<const uint32_t> state) const {
    constexpr float tolerance = 0.002f;
    for (size_t i = 0; i < state.size(); ++i) {
        const uint32_t here = record.words[i], there = state[i];
        if (here == there) continue;
        switch (_kinds[i]) {
            case Word::Rules:
                break;
            case Word::Exact:
                return true;
            case Word::Float:
                if (!(std::abs(std::bit_cast<float>(here) - std::bit_cast<float>(there)) <= tolerance))
                    return true;
                break;
            case Word::Thousandths:
                if (std::abs(int64_t(int32_t(here)) - int32_t(there)) > int64_t(tolerance * 1000))
                    return true;
                break;
        }
    }
    return false;
}

// Adopts the authority's values of properties that movement doesn't compute, up to the tick in which this
// client changed them again.
void Prediction::TakeRules(int tick, std::span<const uint32_t> state) {
    for (size_t i = 0; i < state.size(); ++i) {
        const uint32_t wrong = Find(tick)->end.words[i];
        if (_kinds[i] != Word::Rules || wrong == state[i]) continue;
        bool changed = false;
        for (int later = tick; later <= _clock.Tick() && !changed; ++later) {
            Record* record = Find(later);
            if (!record) continue;
            changed = record->end.words[i] != wrong;
            if (!changed) record->end.words[i] = state[i];
        }
        if (changed) continue;
        _last.words[i] = state[i];
        if (_runner.State()[i] == wrong) _runner.WriteState()[i] = state[i];
    }
}

void Prediction::Rerun(int tick, std::span<const uint32_t> state) {
    const int now = _clock.Tick();
    const Change sinceLastTick = Difference(_last, Look());
    if (_transform) _transform->BeginCorrection();
    _rerunning = true;
    {
        const SessionClock::ReadAs then(_clock, tick);
        std::copy(state.begin(), state.end(), _runner.WriteState().begin());
        // Without a record of the tick, the Fields keep their current values: the runner has just been
        // spawned, or the tick is too long ago.
        if (const Record* record = Find(tick))
            for (size_t i = state.size(); i < record->end.words.size(); ++i) SetWord(i, record->end.words[i]);
        _runner.RestoreState();
        Open(tick).end = Look();
    }
    MovingSolids::Then solids(Solids());
    for (int again = std::max(tick, now - Ticks) + 1; again <= now; ++again) {
        const SessionClock::ReadAs then(_clock, again);
        solids.Show(again - 1);
        // A tick without a record ran on the authority alone: assume a step and no other changes.
        Record& record = Open(again);
        Apply(record.before);
        if (record.stepped) _step.Step();
        solids.Show(again);
        Apply(record.after);
        _runner.StoreState();
        record.end = Look();
    }
    _rerunning = false;
    _last = Look();
    Apply(sinceLastTick);
    if (_transform) _transform->EndCorrection();
}

}  // namespace Orvanta

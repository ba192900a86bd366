#include "network/session/SentStates.h"

#include "network/NetworkObject.h"
#include "network/session/SceneLoads.h"
#include "network/state/Delta.h"

namespace Orvanta {

void SentStates::Add(NetworkObject& object, int firstPacketTick) {
    _objects.push_back({&object, firstPacketTick, {}});
}

void SentStates::Remove(NetworkObject& object) {
    std::erase_if(_objects, [&](const Sent& sent) { return sent.object == &object; });
}

void SentStates::Record(int tick) {
    for (Sent& sent : _objects) sent.history.Add(tick, sent.object->State());
}

void SentStates::RemoveBefore(int tick) {
    for (Sent& sent : _objects) sent.history.RemoveBefore(tick);
}

void SentStates::Write(ByteWriter& to, const View& view) const {
    static const std::vector<uint32_t> zeros(1 << 16);
    uint32_t previousId = 0;
    for (const Sent& sent : _objects) {
        const int sceneLoad = sent.object->SceneLoadNumber;
        const bool isInScene = sceneLoad != WholeSession;
        if (isInScene && sceneLoad != view.SceneLoadNumber) continue;
        const int since = isInScene ? std::max(sent.firstPacketTick, view.SceneSince) : sent.firstPacketTick;
        const bool isKnown = since <= view.ConfirmedTick;
        const uint32_t* base = isKnown ? sent.history.At(view.ConfirmedTick) : nullptr;
        const uint32_t* current = sent.history.Newest();
        if (base == current) continue;  // unchanged since the confirmed state
        // A client that has no earlier state of the object gets a delta from zeros. The lowest bit says so.
        const uint32_t id = sent.object->Id().Raw;
        to.WriteVarint(uint64_t(id - previousId) << 1 | !base);
        const size_t words = sent.object->State().size();
        WriteDelta(to, {base ? base : zeros.data(), words}, {current, words});
        previousId = id;
    }
    to.WriteVarint(0);
}

}  // namespace Orvanta

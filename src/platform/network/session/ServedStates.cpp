/*
 * Keeps a history of each object's states and writes for a client only what differs from the state
 * it has. Objects must be added in ascending order of id, because Add appends and Write encodes
 * the differences between ids.
 */
#include "network/session/ServedStates.h"

#include "network/NetworkObject.h"
#include "network/state/Delta.h"

namespace Orvanta {

void ServedStates::Add(NetworkObject& object, int since) {
    _served.push_back({&object, since, {}});
}

void ServedStates::Remove(NetworkObject& object) {
    std::erase_if(_served, [&](const Served& served) { return served.object == &object; });
}

void ServedStates::Record(int tick) {
    for (Served& served : _served) served.history.Add(tick, served.object->State());
}

void ServedStates::ForgetBefore(int tick) {
    for (Served& served : _served) served.history.ForgetBefore(tick);
}

void ServedStates::Write(ByteWriter& to, const View& view) const {
    static const std::vector<uint32_t> nothing(1 << 16);
    uint32_t last = 0;
    for (const Served& served : _served) {
        const int load = served.object->Load;
        if (load && load != view.Load) continue;
        // An object added at tick 40, in a load with LoadSince 55, is written from zeros if Base
        // is 50.
        const int since = load ? std::max(served.since, view.LoadSince) : served.since;
        const uint32_t* before = since <= view.Base ? served.history.At(view.Base) : nullptr;
        const uint32_t* now = served.history.Newest();
        if (before == now) continue;
        // The lowest bit says whether the delta is from zeros.
        const uint32_t id = served.object->Id().Raw;
        // After id 5, id 9 with a base state gives 4 << 1 | 0 = 8. Ascending ids keep this above
        // the 0 that ends the list.
        to.WriteSmall(uint64_t(id - last) << 1 | !before);
        const size_t words = served.object->State().size();
        WriteDelta(to, {before ? before : nothing.data(), words}, {now, words});
        last = id;
    }
    to.WriteSmall(0);
}

}  // namespace Orvanta

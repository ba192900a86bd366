#include "network/session/SentStates.h"

#include "network/NetworkObject.h"
#include "network/session/SceneLoads.h"
#include "network/state/Delta.h"

namespace Orvanta {

void SentStates::Add(NetworkObject& object, int firstTick) {
    _objects.push_back({&object, firstTick, {}});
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

// The client only gets the difference from a base state. Returns this state: the newest one that the client
// has confirmed, or that was sent to it reliably. Returns null if there is no such state, or if it isn't
// stored any more.
const uint32_t* SentStates::FindBaseState(const Sent& sent, const ClientStatus& client) {
    const bool isInScene = sent.object->SceneLoadNumber != NoScene;
    int firstTick = sent.firstTick;
    if (isInScene) firstTick = std::max(firstTick, client.FirstTickWithSceneObjects);
    const bool isKnownToClient = firstTick <= client.ConfirmedTick;
    return isKnownToClient ? sent.history.At(client.ConfirmedTick) : nullptr;
}

void SentStates::Write(ByteWriter& to, const ClientStatus& client) const {
    uint32_t previousId = 0;
    for (const Sent& sent : _objects) {
        const int sceneLoadNumber = sent.object->SceneLoadNumber;
        const bool isForClient = sceneLoadNumber == NoScene || sceneLoadNumber == client.SceneLoadNumber;
        if (!isForClient) continue;
        const uint32_t* baseState = FindBaseState(sent, client);
        const uint32_t* currentState = sent.history.Newest();
        // The history stores an unchanged state only once, so comparing the pointers is enough.
        const bool isUnchanged = baseState == currentState;
        if (isUnchanged) continue;

        // Before each state, write isFromZeros and the object's id as one number. Its lowest bit is
        // isFromZeros. The other bits are the difference from the previous object's id, which takes fewer
        // bytes than the id itself.
        const bool isFromZeros = !baseState;
        const uint32_t id = sent.object->Id().Raw;
        to.WriteVarint(uint64_t(id - previousId) << 1 | isFromZeros);
        previousId = id;

        const size_t words = sent.object->State().size();
        if (isFromZeros)
            WriteDeltaFromZeros(to, {currentState, words});
        else
            WriteDelta(to, {baseState, words}, {currentState, words});
    }
    // No state begins with 0, because each id is greater than the previous one.
    constexpr uint64_t endOfStates = 0;
    to.WriteVarint(endOfStates);
}

}  // namespace Orvanta

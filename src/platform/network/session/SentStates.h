#pragma once

#include <vector>

#include "network/Bytes.h"
#include "network/session/StateHistory.h"

namespace Orvanta {

class NetworkObject;

// The states of all objects at the ticks that the authority has sent. Each client gets the difference from a
// state that it has already.
class SentStates {
public:
    void Add(NetworkObject& object, int sentSinceTick);
    void Remove(NetworkObject& object);
    void Record(int tick);        // stores the current states of all objects
    void RemoveBefore(int tick);  // removes states that no client needs any more

    // Says what to write for one client. The client gets the objects of the whole session and those of one
    // scene load.
    struct View {
        int ConfirmedTick;  // the tick of the newest state that the client has
        int SceneLoadNumber;
        int SceneSentSinceTick;  // packets from this tick on contain the objects of the scene
    };
    // Writes the newest state of each object as a delta from the state that the client has. Leaves out
    // objects whose state is still the same.
    void Write(ByteWriter& to, const View& view) const;

private:
    struct Sent {
        NetworkObject* object;
        int sentSinceTick;  // packets from this tick on contain the object
        StateHistory history;
    };
    static const uint32_t* FindBaseState(const Sent& sent, const View& view);

    std::vector<Sent> _objects;  // ordered by id
};

}  // namespace Orvanta

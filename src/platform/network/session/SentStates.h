#pragma once

#include <vector>

#include "network/Bytes.h"
#include "network/session/StateHistory.h"

namespace Orvanta {

class NetworkObject;

// The states of all objects at the ticks in which the authority has sent packets. Each client only gets the
// difference from a state that it has already.
class SentStates {
public:
    void Add(NetworkObject& object, int firstTick);
    void Remove(NetworkObject& object);
    void Record(int tick);        // stores the current states of all objects
    void RemoveBefore(int tick);  // removes states that no client needs any more

    // What Write must know about a client. The client gets the objects that belong to the whole session, and
    // those of one scene load.
    struct ClientStatus {
        int ConfirmedTick;  // the tick of the newest state that the client has
        int SceneLoadNumber;
        int FirstTickWithSceneObjects;  // packets from this tick on contain the objects of the scene
    };
    // For each object, writes the difference between the state that the client has and the newest one. Leaves
    // out objects for which these two states are the same.
    void Write(ByteWriter& to, const ClientStatus& client) const;

private:
    struct Sent {
        NetworkObject* object;
        int firstTick;  // packets from this tick on contain the object
        StateHistory history;
    };
    static const uint32_t* FindBaseState(const Sent& sent, const ClientStatus& client);

    std::vector<Sent> _objects;  // ordered by id
};

}  // namespace Orvanta

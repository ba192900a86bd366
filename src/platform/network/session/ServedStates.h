#pragma once

#include <vector>

#include "network/Bytes.h"
#include "network/session/StateHistory.h"

namespace Orvanta {

class NetworkObject;

// The states of all objects at the ticks that the authority has sent. Each client gets the difference from a
// state that it has.
class ServedStates {
public:
    void Add(NetworkObject& object, int since);
    void Remove(NetworkObject& object);
    void Record(int tick);
    void ForgetBefore(int tick);

    // What one client gets: the session's objects and those of one scene load.
    struct View {
        int Base;  // the tick of the newest state that the client has
        int Load;
        int LoadSince;
    };
    // Writes the newest states as deltas from those that the client has.
    void Write(ByteWriter& to, const View& view) const;

private:
    struct Served {
        NetworkObject* object;
        int since;
        StateHistory history;
    };
    std::vector<Served> _served;  // ordered by id
};

}  // namespace Orvanta

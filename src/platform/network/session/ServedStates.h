#pragma once

#include <vector>

#include "network/Bytes.h"
#include "network/session/StateHistory.h"

namespace Orvanta {

class NetworkObject;

// The authority's memory of what all objects looked like at the ticks that went out.
class ServedStates {
public:
    void Add(NetworkObject& object, int since);
    void Remove(NetworkObject& object);
    void Record(int tick);
    void ForgetBefore(int tick);

    // What one client sees: the session's objects and those of one scene load.
    struct View {
        int Base;  // the newest tick that it has
        int Load;
        int LoadSince;
    };
    // The newest state as the difference from what the client has.
    void Write(ByteWriter& to, const View& view) const;

private:
    struct Served {
        NetworkObject* object;
        int since;
        StateHistory history;
    };
    std::vector<Served> _served;  // in order of ids
};

}  // namespace Orvanta

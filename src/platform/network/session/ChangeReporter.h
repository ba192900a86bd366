#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "core/Ref.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class NetworkObject;

// Runs the change callbacks of objects whose state differs from what was reported last. A pass reports each
// property once; what its callbacks write is for the next pass, of which there are eight at most.
class ChangeReporter {
public:
    void Report(std::span<NetworkObject* const> objects);

private:
    struct Changed {
        Ref<NetworkObject> object;
        NetworkId id;  // a pooled object may live again, as another one, before its turn comes
        size_t length;
    };
    bool RunPass();

    std::vector<Ref<NetworkObject>> _objects;
    std::vector<Changed> _changed;
    std::vector<uint32_t> _words;  // of each changed object: what was, then what is
};

}  // namespace Orvanta

#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "core/Ref.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class NetworkObject;

// Runs the change callbacks of objects whose state has changed since the last report. A callback may write
// properties itself. These changes are reported in another pass. After eight passes, further changes wait for
// the next report.
class ChangeReporter {
public:
    void Report(std::span<NetworkObject* const> objects);
    void Report(NetworkObject& object);

private:
    struct Changed {
        Ref<NetworkObject> object;
        NetworkId id;         // the object's id when it changed
        size_t statesOffset;  // where its two states begin in _states
    };
    void CollectChanges();
    bool RunPass();

    std::vector<Ref<NetworkObject>> _objects;
    std::vector<Changed> _changed;
    std::vector<uint32_t> _states;  // for each changed object, the previous state and then the current one
};

}  // namespace Orvanta

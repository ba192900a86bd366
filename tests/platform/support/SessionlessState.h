#pragma once

#include "network/NetworkBehaviour.h"

namespace Orvanta {

// Gives a behaviour its replicated state without a session.
struct SessionlessState {
    std::vector<uint32_t> Words;

    explicit SessionlessState(NetworkBehaviour& behaviour)
        : Words(behaviour._initialState),
          _behaviour(behaviour) {
        behaviour._stateWords = Words.data();
    }
    ~SessionlessState() { _behaviour._stateWords = nullptr; }

    // Calls the change callback of each property whose words differ from `before`.
    void NotifyOfChangesSince(const std::vector<uint32_t>& before) {
        for (const PropertyInfo& info : _behaviour._properties)
            if (!std::equal(&Words[info.Offset], &Words[info.Offset] + info.Words, &before[info.Offset]))
                info.OnChanged(_behaviour, &before[info.Offset], &Words[info.Offset]);
    }

private:
    NetworkBehaviour& _behaviour;
};

}  // namespace Orvanta

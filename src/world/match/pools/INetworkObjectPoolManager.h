#pragma once

#include <string_view>

namespace Orvanta {

class GameObject;

// The networked effects that can be spawned in this session.
class INetworkObjectPoolManager {
public:
    virtual ~INetworkObjectPoolManager() = default;
    virtual GameObject* Get(
        std::string_view effectPath) = 0;  // its template; none if there is no such effect
};

}  // namespace Orvanta

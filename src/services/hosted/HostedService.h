#pragma once

#include <stdexcept>
#include <string>

namespace Orvanta {

// Thrown by a call to a service that isn't available.
struct NotAvailable final : std::runtime_error {
    explicit NotAvailable(const std::string& what)
        : std::runtime_error(what + " aren't available on this device") {}
};

// The base of services that other companies provide for the game, mostly on phones. By default, they aren't
// available.
class HostedService {
public:
    virtual ~HostedService() = default;
    virtual bool IsAvailable() { return false; }
};

}  // namespace Orvanta

#pragma once

#include <stdexcept>
#include <string>

namespace Orvanta {

// Thrown by a call to a service that isn't available.
struct NotAvailable final : std::runtime_error {
    // `services` is a plural, such as "Notifications".
    explicit NotAvailable(const std::string& services)
        : std::runtime_error(services + " aren't available on this device") {}
};

// The base class for services that other companies provide for the game, mostly on phones.
class HostedService {
public:
    virtual ~HostedService() = default;
    virtual bool IsAvailable() { return false; }
};

}  // namespace Orvanta

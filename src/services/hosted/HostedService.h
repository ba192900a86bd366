#pragma once

#include <stdexcept>
#include <string>

namespace Orvanta {

// Somebody was asked for what isn't there. Never taken for success, and nothing has happened.
struct NotAvailable final : std::runtime_error {
    explicit NotAvailable(const std::string& what)
        : std::runtime_error(what + " aren't available on this device") {}
};

// What others run for the game, mostly for phones. A desktop has none of them.
class HostedService {
public:
    virtual ~HostedService() = default;
    virtual bool IsAvailable() { return false; }
};

}  // namespace Orvanta

#pragma once

namespace Orvanta {

// Marks blocks that are heavy enough for a pressure plate.
class IPressureObject {
public:
    virtual ~IPressureObject() = default;
};

}  // namespace Orvanta

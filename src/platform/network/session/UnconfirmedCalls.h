#pragma once

#include <deque>

#include "network/Bytes.h"

namespace Orvanta {

// The remote calls of a client that the authority hasn't confirmed yet. Packets can get lost, so each packet
// repeats as many of these calls as fit, beginning with the oldest. The calls are numbered, so that the
// authority runs each once and in order.
class UnconfirmedCalls {
public:
    void Add(std::vector<uint8_t> call) { _calls.push_back(std::move(call)); }
    void Confirm(int number);  // removes the calls up to this number
    void Write(ByteWriter& to) const;

private:
    int _firstNumber = 1;  // the number of the first call in _calls
    std::deque<std::vector<uint8_t>> _calls;
};

}  // namespace Orvanta

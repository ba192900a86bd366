#pragma once

#include <deque>

#include "network/Bytes.h"

namespace Orvanta {

// A client's calls that the authority hasn't confirmed yet. Every packet repeats the first of them; they are
// numbered, so they run once and in order.
class UnconfirmedCalls {
public:
    void Add(std::vector<uint8_t> call) { _calls.push_back(std::move(call)); }
    void Confirm(int number);
    void Write(ByteWriter& to) const;

private:
    int _first = 1;  // the number of the first one
    std::deque<std::vector<uint8_t>> _calls;
};

}  // namespace Orvanta

#include "network/session/UnconfirmedCalls.h"

namespace Orvanta {

void UnconfirmedCalls::Confirm(int number) {
    if (number >= _first + int(_calls.size())) throw MalformedPacket("confirms a call that was never sent");
    for (; _first <= number; ++_first) _calls.pop_front();
}

void UnconfirmedCalls::Write(ByteWriter& to) const {
    constexpr size_t largest = 3 * 1200;  // in bytes; later calls wait until earlier ones are confirmed
    size_t count = 0;
    for (size_t size = to.Size(); count < _calls.size() && size < largest; ++count)
        size += _calls[count].size();
    to.WriteSmall(count);
    for (size_t i = 0; i < count; ++i) {
        to.WriteSmall(uint64_t(_first) + i);
        to.WriteBytes(_calls[i]);
    }
}

}  // namespace Orvanta

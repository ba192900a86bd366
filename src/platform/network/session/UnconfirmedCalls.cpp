#include "network/session/UnconfirmedCalls.h"

namespace Orvanta {

void UnconfirmedCalls::Confirm(int number) {
    if (number >= _firstNumber + int(_calls.size()))
        throw MalformedPacket("confirms a call that was never sent");
    for (; _firstNumber <= number; ++_firstNumber) _calls.pop_front();
}

void UnconfirmedCalls::Write(ByteWriter& to) const {
    constexpr size_t maxPacketBytes = 3 * 1200;  // later calls wait until earlier ones are confirmed
    size_t count = 0;
    size_t packetBytes = to.Size();
    while (count < _calls.size() && packetBytes < maxPacketBytes) {
        packetBytes += _calls[count].size();
        ++count;
    }
    to.WriteVarint(count);
    for (size_t i = 0; i < count; ++i) {
        to.WriteVarint(uint64_t(_firstNumber) + i);
        to.WriteBytes(_calls[i]);
    }
}

}  // namespace Orvanta

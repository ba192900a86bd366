#include "network/session/UnconfirmedCalls.h"

namespace Orvanta {

void UnconfirmedCalls::Confirm(int number) {
    if (number >= _firstNumber + int(_calls.size()))
        throw MalformedPacket("confirms a call that was never sent");
    for (; _firstNumber <= number; ++_firstNumber) _calls.pop_front();
}

void UnconfirmedCalls::Write(ByteWriter& to) const {
    // When the packet has reached this size, about three datagrams, no more calls are added to it. The
    // remaining calls are sent when the authority has confirmed earlier ones.
    constexpr size_t fullPacketBytes = 3 * 1200;
    size_t callCount = 0;
    size_t packetBytes = to.Size();
    while (callCount < _calls.size() && packetBytes < fullPacketBytes) {
        packetBytes += _calls[callCount].size();
        ++callCount;
    }
    to.WriteVarint(callCount);
    for (size_t i = 0; i < callCount; ++i) {
        to.WriteVarint(uint64_t(_firstNumber) + i);
        to.WriteBytes(_calls[i]);
    }
}

}  // namespace Orvanta

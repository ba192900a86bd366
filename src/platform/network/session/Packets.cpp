#include "network/session/Packets.h"

#include "network/state/Delta.h"

namespace Orvanta {

void Hello::Write(ByteWriter& to) const {
    to.Write(PacketKind::Hello);
    to.Write(Version);
    to.Write(InputWords);
    to.WriteText(SessionName);
}

Hello Hello::Read(ByteReader& from) {
    Hello hello;
    hello.Version = from.Read<uint32_t>();
    hello.InputWords = from.Read<uint32_t>();
    hello.SessionName = from.ReadText();
    return hello;
}

void StateHeader::Write(ByteWriter& to) const {
    to.Write(PacketKind::State);
    to.WriteVarint(uint64_t(Tick));
    to.WriteVarint(uint64_t(Tick - BaseTick));
    to.WriteVarint(uint64_t(NewestInputTick));
    to.WriteSigned(InputEarliness);
    to.WriteVarint(uint64_t(NewestCall));
    to.WriteVarint(uint64_t(ConfirmedSceneLoadCount));
    to.WriteVarint(uint64_t(SharedSceneLoadNumber));
}

StateHeader StateHeader::Read(ByteReader& from) {
    StateHeader header;
    header.Tick = from.ReadInt();
    header.BaseTick = header.Tick - from.ReadInt();
    header.NewestInputTick = from.ReadInt();
    // Limits how far a hostile host can move this client's clock, in ticks.
    constexpr int64_t maxEarliness = 100'000;
    static_assert(NoNewInput < maxEarliness);  // so that the special value NoNewInput isn't clamped
    header.InputEarliness = int(std::clamp(from.ReadSigned(), -maxEarliness, maxEarliness));
    header.NewestCall = from.ReadInt();
    header.ConfirmedSceneLoadCount = from.ReadInt();
    header.SharedSceneLoadNumber = from.ReadInt();
    // The client reports its scene loads, numbered from 1, and the authority confirms them. Only a scene
    // whose load is confirmed can be the one that both peers share.
    const bool isSharedLoadConfirmed = header.SharedSceneLoadNumber <= header.ConfirmedSceneLoadCount;
    if (!isSharedLoadConfirmed) throw MalformedPacket("number of a scene load that isn't confirmed");
    return header;
}

void ClientUpdate::Write(ByteWriter& to, size_t inputWords) const {
    to.Write(PacketKind::Update);
    to.WriteVarint(uint64_t(NewestStateTick));
    to.WriteVarint(uint64_t(LastInputTick));
    to.WriteVarint(Inputs.size());
    NetworkInput::Words previous{};  // each input is sent as the difference from the previous one
    for (const NetworkInput& input : Inputs) {
        to.Write(input.IsSet);
        WriteDelta(to, {previous.data(), inputWords}, {input.Data.data(), inputWords});
        previous = input.Data;
    }
    to.WriteVarint(uint64_t(ConfirmedSceneLoadCount));
    to.WriteVarint(UnconfirmedSceneLoads.size());
    for (const std::string& scene : UnconfirmedSceneLoads) to.WriteText(scene);
    to.Write(IsInScene);
}

ClientUpdate ClientUpdate::Read(ByteReader& from, size_t inputWords) {
    ClientUpdate update;
    update.NewestStateTick = from.ReadInt();
    update.LastInputTick = from.ReadInt();
    const size_t inputCount = from.ReadCount();
    if (inputCount > MaxInputs) throw MalformedPacket("too many inputs");
    if (int(inputCount) > update.LastInputTick) throw MalformedPacket("inputs from before the first tick");
    NetworkInput input;
    for (size_t i = 0; i < inputCount; ++i) {
        input.IsSet = from.Read<uint8_t>();
        ReadDelta(from, {input.Data.data(), inputWords});  // changes the data of the previous input
        update.Inputs.push_back(input);
    }
    update.ConfirmedSceneLoadCount = from.ReadInt();
    const size_t unconfirmedLoadCount = from.ReadCount();
    for (size_t i = 0; i < unconfirmedLoadCount; ++i) update.UnconfirmedSceneLoads.push_back(from.ReadText());
    update.IsInScene = from.Read<uint8_t>();
    return update;
}

}  // namespace Orvanta

#include "online/Matchmaking.h"

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Group.h"

namespace Orvanta {

namespace {

// Returns the room that a client needs to join the match on its game server.
NetworkRoomInfo RoomOf(const Frontend::MatchmakeResponse& match, ModeType mode) {
    if (match.mapname().empty()) throw RpcError(StatusCode::NotFound, "the room has no map");
    // For a match in the mode Main, the clients use the type HostJoin, and the game server uses Matchmake.
    const MatchType matchType = mode == ModeType::TimeAttack ? MatchType::TimeAttack : MatchType::HostJoin;
    return {.MatchmakeId = match.matchmakeid(),
        .Region = match.region(),
        .RoomName = match.roomid(),
        .MapDocId = Format("{0}-{1}", match.mapcreatorid(), match.mapname()),
        .MapCreatorId = match.mapcreatorid(),
        .MapName = match.mapname(),
        .MatchType = matchType,
        .Mode = mode,
        .PreferCdn = true};
}

// Keeps the stream open until the backend ends it. Otherwise, the stream would be cancelled when its last
// copy is destroyed, as if the player had given up the match. Ignores errors, since the match has already
// been found.
template <class Stream>
Task<> EndWithoutCancelling(Stream stream) try {
    for (;;) {
        const auto read = stream.Read();
        const auto message = co_await read;
        if (!message) co_return;
    }
} catch (const RpcError&) {
}

// Ignores errors, because the next read from the stream reports them.
template <class Stream, class Request>
Task<> Send(Stream stream, Request request) {
    try {
        const Task<> sent = stream.Write(request);
        co_await sent;
    } catch (const RpcError&) {
    }
}

// Returns the next match that the backend sends. Until then, the backend may send latency checks. The client
// responds to each of them by sending its request again, so that the backend can measure the delay.
template <class Request>
Task<Frontend::MatchmakeResponse> WaitForMatch(
    DuplexStream<Request, Frontend::MatchmakeResponse> stream, Request request, CancelToken cancel) {
    for (;;) {
        const auto read = stream.Read(cancel);
        const std::optional<Frontend::MatchmakeResponse> match = co_await read;
        if (!match) throw RpcError(StatusCode::NotFound, "matchmaking has ended without a match");
        if (!match->latencycheck()) co_return *match;
        Send(stream, request);
    }
}

// Sends the request in a new stream, and waits until the backend has found a match and opened its room.
template <class Request>
Task<NetworkRoomInfo> FindRoom(StreamCall<Request, Frontend::MatchmakeResponse> call, Request request,
    ModeType mode, std::function<void()> onMatched, CancelToken cancel) {
    const auto opening = FrontendServiceClient::Instance().Open(call);
    co_await Cancellable(opening, cancel);
    auto stream = opening.Result();
    Send(stream, request);
    const auto firstRead = WaitForMatch(stream, request, cancel);
    Frontend::MatchmakeResponse match = co_await firstRead;
    // No more requests follow. If the backend sends further latency checks, WaitForMatch only skips them.
    stream.CompleteWriting();
    // If the game server hasn't opened the match's room yet, the backend sends the match again later.
    while (match.roomid().empty()) {
        if (onMatched) onMatched();
        const auto nextRead = WaitForMatch(stream, request, cancel);
        match = co_await nextRead;
    }
    EndWithoutCancelling(stream);
    co_return RoomOf(match, mode);
}

// Returns this player as a participant. Signs in first, because the user id is empty before that.
Task<Commons::MatchParticipant> OwnParticipant() {
    const Task<CallHeaders> signIn = AuthManager::Instance().EnsureValidToken();
    co_await signIn;
    Commons::MatchParticipant own;
    own.set_uid(AuthManager::Instance().Uid());
    own.set_heroid(std::to_string(UserDataManager::Instance().UserData.SelectedHeroId));
    co_return own;
}

}  // namespace

Task<NetworkRoomInfo> MatchmakeInTask(
    std::vector<Commons::MatchParticipant> party, std::function<void()> onMatched, CancelToken cancel) {
    if (party.empty()) {
        const auto participant = OwnParticipant();
        party.push_back(co_await participant);
    }
    Frontend::MatchmakeRequest request;
    request.mutable_participants()->Assign(party.begin(), party.end());
    const auto room = FindRoom(
        Calls::Matchmake::Matchmake, request, ModeType::Main, std::move(onMatched), std::move(cancel));
    co_return co_await room;
}

Task<NetworkRoomInfo> WaitForGroupMatchmake(CancelToken cancel) {
    const auto opening = FrontendServiceClient::Instance().Open(Calls::Group::WaitForGroupMatchmake);
    co_await Cancellable(opening, cancel);
    auto stream = opening.Result();
    Send(stream, Frontend::WaitForGroupMatchmakeRequest());
    const auto read = stream.Read(cancel);
    const std::optional<Frontend::WaitForGroupMatchmakeResponse> match = co_await read;
    if (!match) throw RpcError(StatusCode::NotFound, "the host has found no race");
    stream.CompleteWriting();  // the backend can still send messages
    EndWithoutCancelling(stream);
    co_return RoomOf(match->response(), ModeType::Main);
}

Task<NetworkRoomInfo> TimeAttackInTask(
    std::string mapCreatorId, std::string mapName, std::function<void()> onMatched, CancelToken cancel) {
    const auto participant = OwnParticipant();
    const Commons::MatchParticipant own = co_await participant;
    Frontend::TimeAttackRequest request;
    request.set_mode(Commons::TIMEATTACK);
    request.set_uid(own.uid());
    request.set_heroid(own.heroid());
    request.set_mapcreatorid(mapCreatorId);
    request.set_mapname(mapName);
    const auto room = FindRoom(
        Calls::Matchmake::TimeAttack, request, ModeType::TimeAttack, std::move(onMatched), std::move(cancel));
    co_return co_await room;
}

}  // namespace Orvanta

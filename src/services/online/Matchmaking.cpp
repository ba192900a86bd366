#include "online/Matchmaking.h"

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"

namespace Orvanta {

namespace {

NetworkRoomInfo RoomOf(const Frontend::MatchmakeResponse& match, ModeType mode) {
    if (match.mapname().empty()) throw RpcError(StatusCode::NotFound, "the room has no map");
    return {.MatchmakeId = match.matchmakeid(),
        .Region = match.region(),
        .RoomName = match.roomid(),
        .MapDocId = Format("{0}-{1}", match.mapcreatorid(), match.mapname()),
        .MapCreatorId = match.mapcreatorid(),
        .MapName = match.mapname(),
        .Mode = mode,
        .PreferCdn = true};
}

template <class Line>
Task<> ReadToItsEnd(Line line) {
    for (;;) {
        const auto read = line.Read();
        const auto rest = co_await read;
        if (!rest) co_return;
    }
}

template <class Request>
Task<NetworkRoomInfo> Find(StreamCall<Request, Frontend::MatchmakeResponse> call, Request request,
    ModeType mode, std::function<void()> onMatched, CancelToken cancel) {
    const auto opening = FrontendServiceClient::Instance().Open(call);
    co_await All(opening, cancel);
    auto line = opening.Result();
    line.Write(request);  // if that fails, the answer says why
    for (;;) {
        const auto read = line.Read(cancel);
        const std::optional<Frontend::MatchmakeResponse> match = co_await read;
        if (!match) throw RpcError(StatusCode::NotFound, "nobody else is there");
        if (match->latencycheck()) {  // it measures how long this takes
            line.Write(request);
        } else if (match->roomid().empty()) {
            if (onMatched) onMatched();
            line.CompleteWriting();
        } else {
            line.CompleteWriting();
            ReadToItsEnd(line);  // to hang up now would give the place in the room away
            co_return RoomOf(*match, mode);
        }
    }
}

Commons::MatchParticipant OwnPart() {
    Commons::MatchParticipant own;
    own.set_uid(AuthManager::Instance().Uid());
    own.set_heroid(std::to_string(UserDataManager::Instance().UserData.SelectedHeroId));
    return own;
}

}  // namespace

Task<NetworkRoomInfo> MatchmakeInTask(
    std::vector<Commons::MatchParticipant> party, std::function<void()> onMatched, CancelToken cancel) {
    if (party.empty()) party = {OwnPart()};
    Frontend::MatchmakeRequest request;
    request.mutable_participants()->Assign(party.begin(), party.end());
    return Find(
        Calls::Matchmake::Matchmake, request, ModeType::Main, std::move(onMatched), std::move(cancel));
}

Task<NetworkRoomInfo> TimeAttackInTask(
    std::string mapCreatorId, std::string mapName, std::function<void()> onMatched, CancelToken cancel) {
    const Commons::MatchParticipant own = OwnPart();
    Frontend::TimeAttackRequest request;
    request.set_mode(Commons::TIMEATTACK);
    request.set_uid(own.uid());
    request.set_heroid(own.heroid());
    request.set_mapcreatorid(mapCreatorId);
    request.set_mapname(mapName);
    return Find(
        Calls::Matchmake::TimeAttack, request, ModeType::TimeAttack, std::move(onMatched), std::move(cancel));
}

}  // namespace Orvanta

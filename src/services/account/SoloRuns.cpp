#include "account/FrontendServiceClient.h"

namespace Orvanta {

Task<FrontendServiceClient::Stages> FrontendServiceClient::GetStages(CancelToken cancel) {
    const auto asked = Call(Calls::Map::GetStages, {}, cancel);
    const Frontend::GetStagesResponse answer = co_await asked;
    Stages stages;
    for (const auto& [name, stage] : answer.stages()) stages[name.substr(0, name.find('-'))][name] = stage;
    co_return stages;
}

Task<Commons::MapEntry> FrontendServiceClient::GetDailyPuzzle(CancelToken cancel) {
    const auto asked = Call(Calls::Map::GetDailyPuzzle, {}, cancel);
    const Frontend::GetDailyPuzzleResponse answer = co_await asked;
    if (!answer.has_map()) throw RpcError(StatusCode::NotFound, "there is no puzzle today");
    DailyPuzzleExpirationTime = TimeOf(answer.expiration());
    co_return answer.map();
}

Task<Commons::MapEntry> FrontendServiceClient::PostSingleModeEnter(
    MatchType match, std::string docId, CancelToken cancel) {
    Frontend::PostSingleModeRecordRequest request;
    request.set_matchtype(Format("{0}", match));
    request.set_docid(docId);
    request.set_score(-1);
    const auto asked = Call(Calls::Map::PostSingleModeRecord, request, cancel);
    const Frontend::PostSingleModeRecordResponse answer = co_await asked;
    co_return answer.map();
}

}  // namespace Orvanta

/*
 * Fetches the maps for solo runs and announces the start of a run. Each method passes the caller's
 * cancel token on to Call, and lets errors of the call reach the caller.
 */
#include "account/FrontendServiceClient.h"

namespace Orvanta {

Task<FrontendServiceClient::Stages> FrontendServiceClient::GetStages(CancelToken cancel) {
    const auto call = Call(Calls::Map::GetStages, {}, cancel);
    const Frontend::GetStagesResponse response = co_await call;
    Stages stages;
    for (const auto& [docId, stage] : response.stages()) {
        // The theme is the part before the first hyphen: "Prologue-01" gives "Prologue". In an id
        // without a hyphen, find returns npos, so the whole id becomes the theme.
        const std::string theme = docId.substr(0, docId.find('-'));
        stages[theme][docId] = stage;
    }
    co_return stages;
}

Task<Commons::MapEntry> FrontendServiceClient::GetDailyPuzzle(CancelToken cancel) {
    const auto call = Call(Calls::Map::GetDailyPuzzle, {}, cancel);
    const Frontend::GetDailyPuzzleResponse response = co_await call;
    // Thrown before the expiration time is stored, so that the previous time stays as it was.
    if (!response.has_map()) throw RpcError(StatusCode::NotFound, "there is no puzzle today");
    DailyPuzzleExpirationTime = TimeOf(response.expiration());
    co_return response.map();
}

Task<Commons::MapEntry> FrontendServiceClient::PostSingleModeEnter(
    MatchType match, std::string docId, CancelToken cancel) {
    constexpr float scoreAtStart = -1;  // tells the backend that the run begins
    Frontend::PostSingleModeRecordRequest request;
    request.set_matchtype(Format("{0}", match));
    request.set_docid(docId);
    request.set_score(scoreAtStart);
    // PlayerAccount::ReportRun uses the same call for the end of a run, with the real score.
    const auto call = Call(Calls::Map::PostSingleModeRecord, request, cancel);
    const Frontend::PostSingleModeRecordResponse response = co_await call;
    co_return response.map();
}

}  // namespace Orvanta

#include "interfaces/GameResultResponse.h"

#include <nlohmann/json.hpp>

namespace Orvanta {

// Calls `visit` for each amount in the result, with the amount's name in JSON and the amount itself.
static void VisitAmounts(auto& result, auto&& visit) {
    visit("gold", result.Gold);
    visit("exp", result.Exp);
    visit("mmr", result.Mmr);
    visit("mastery", result.Mastery);
    visit("passPoint", result.PassPoint);
}

Json ToScreenData(const GameResultResponse& result) {
    Json record = {{"player", result.PlayerRef.Id()}};
    VisitAmounts(result, [&](const char* name, auto amount) { record[name] = amount; });
    return record;
}

GameResultResponse ResultFromScreenData(const Json& record) {
    constexpr int noPlayerId = -1;
    GameResultResponse result{.PlayerRef = PlayerRef::FromId(Read(record, "player", noPlayerId))};
    VisitAmounts(result, [&](const char* name, auto& amount) { amount = Read(record, name, amount); });
    return result;
}

}  // namespace Orvanta

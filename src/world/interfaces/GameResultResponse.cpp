#include "interfaces/GameResultResponse.h"

#include <nlohmann/json.hpp>

namespace Orvanta {

// Calls `visit` for each amount, with the name that it has in JSON.
static void VisitAmounts(auto& result, auto&& visit) {
    visit("gold", result.Gold);
    visit("exp", result.Exp);
    visit("mmr", result.Mmr);
    visit("mastery", result.Mastery);
    visit("passPoint", result.PassPoint);
}

Json ToRecord(const GameResultResponse& result) {
    Json record = {{"player", result.PlayerRef.Id()}};
    VisitAmounts(result, [&](const char* name, auto amount) { record[name] = amount; });
    return record;
}

GameResultResponse ResultFromRecord(const Json& record) {
    GameResultResponse result{.PlayerRef = PlayerRef::FromId(Read(record, "player", -1))};
    VisitAmounts(result, [&](const char* name, auto& amount) { amount = Read(record, name, amount); });
    return result;
}

}  // namespace Orvanta

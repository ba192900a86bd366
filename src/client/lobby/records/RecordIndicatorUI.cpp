/*
 * Writes a record's holder and time into two texts.
 */
#include "lobby/records/RecordIndicatorUI.h"

#include "data/localization/TimeUtils.h"
#include "foundations/Utils.h"
#include "lobby/rankings/RankLeaderboardSlotUI.h"

namespace Orvanta {

REGISTER_COMPONENT(RecordIndicatorUI)

void RecordIndicatorUI::ShowRecord(const commons::LeaderboardEntry& entry) const {
    // Only the nickname decides whether there is a holder; the time is written in both cases.
    const bool hasRecord = !entry.nickname().empty();
    _txtRunnerTag.Set(hasRecord ? Utils::RunnerTagToRichText(entry.nickname(), TagColor) : "-");
    _txtClearTime.Set(TimeUtils::TimeToStringScore(entry.score()));
}

}  // namespace Orvanta

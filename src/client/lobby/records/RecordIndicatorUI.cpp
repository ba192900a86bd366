#include "lobby/records/RecordIndicatorUI.h"

#include "data/localization/TimeUtils.h"
#include "foundations/Utils.h"
#include "lobby/rankings/RankLeaderboardSlotUI.h"

namespace Orvanta {

REGISTER_COMPONENT(RecordIndicatorUI)

void RecordIndicatorUI::ShowRecord(const commons::LeaderboardEntry& entry) const {
    _txtRunnerTag.Set(
        entry.nickname().empty() ? std::string("-") : Utils::RunnerTagToRichText(entry.nickname(), TagColor));
    _txtClearTime.Set(TimeUtils::TimeToStringScore(entry.score()));
}

}  // namespace Orvanta

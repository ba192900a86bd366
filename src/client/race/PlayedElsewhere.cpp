#include "race/PlayedElsewhere.h"

#include <numeric>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "race/PlayRace.h"
#include "storage/Preferences.h"

namespace Orvanta {

// Returns the key of a preference. It stores how many matches the account had when the last match on this
// device began. That must outlast the game, which may end before the account contains the result of the
// match.
static std::string MatchCountKey(const UserData& account) {
    return Format("MatchesBefore {0}", account.UserId);
}

static int CountMatches(const UserData& account) {
    const auto counted = account.LifetimePlayData.find(MissionType::MatchCount);
    if (counted == account.LifetimePlayData.end()) return 0;
    const auto add = [](int matches, const MissionRecord& record) { return matches + record.MeasureValue; };
    return std::accumulate(counted->second.begin(), counted->second.end(), 0, add);
}

static const StandingListener<RaceChosenEvent> storeMatchCount([](const RaceChosenEvent&) {
    const UserData& player = UserDataManager::Instance().UserData;
    Preferences().Set(MatchCountKey(player), int32_t(CountMatches(player)));
});

bool WasPlayedElsewhere(const UserDataSyncEvent& account) {
    const int previousCount = CountMatches(*account.Previous);
    return account.Previous->UserId == account.NewSyncedOne->UserId &&
           CountMatches(*account.NewSyncedOne) > previousCount &&
           Preferences().Get(MatchCountKey(*account.Previous), -1) < previousCount;
}

}  // namespace Orvanta

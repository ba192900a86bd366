#include "race/PlayedElsewhere.h"

#include <numeric>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "race/PlayRace.h"
#include "storage/Preferences.h"

namespace Orvanta {

// Returns the key of the preference that stores how many matches the account had when the last match on this
// device began. It is stored because the game may end before the account contains the result of that match.
static std::string MatchCountKey(const UserData& account) {
    return Format("MatchesBefore {0}", account.UserId);
}

static int CountMatches(const UserData& account) {
    const auto records = account.LifetimePlayData.find(MissionType::MatchCount);
    if (records == account.LifetimePlayData.end()) return 0;
    const auto add = [](int matches, const MissionRecord& record) { return matches + record.MeasureValue; };
    return std::accumulate(records->second.begin(), records->second.end(), 0, add);
}

static const StandingListener<RaceChosenEvent> storeMatchCount([](const RaceChosenEvent&) {
    const UserData& player = UserDataManager::Instance().UserData;
    Preferences().Set(MatchCountKey(player), int32_t(CountMatches(player)));
});

bool WasPlayedElsewhere(const UserDataSyncEvent& account) {
    const UserData& previous = *account.Previous;
    const UserData& current = *account.NewSyncedOne;
    const int previousCount = CountMatches(previous);
    const bool hasNewMatch = previous.UserId == current.UserId && CountMatches(current) > previousCount;
    if (!hasNewMatch) return false;
    // If the account already contained the last match on this device, the new match is from another device.
    constexpr int neverPlayedHere = -1;
    const int countBeforeLastMatchHere = Preferences().Get(MatchCountKey(previous), neverPlayedHere);
    return countBeforeLastMatchHere < previousCount;
}

}  // namespace Orvanta

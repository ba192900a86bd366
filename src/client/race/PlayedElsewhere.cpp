#include "race/PlayedElsewhere.h"

#include <numeric>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "race/PlayRace.h"
#include "storage/Preferences.h"

namespace Orvanta {

// Returns the key of a preference. The preference contains how many matches the account had when the latest
// match on this device began. This number must be stored, because the game may end before the account
// contains that match.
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
    constexpr int neverPlayedHere = -1;  // less than any number of matches, so the result is then true
    const int countAtLocalMatchStart = Preferences().Get(MatchCountKey(previous), neverPlayedHere);
    // The new match is the latest one on this device, unless that one was already counted before. In that
    // case, the previous number of matches is higher than when the match on this device began.
    const bool wasLocalMatchCountedBefore = previousCount > countAtLocalMatchStart;
    return wasLocalMatchCountedBefore;
}

}  // namespace Orvanta

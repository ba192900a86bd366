#include "race/PlayedElsewhere.h"

#include <numeric>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "race/PlayRace.h"
#include "storage/Preferences.h"

namespace Orvanta {

// Returns the key of the preference that stores how many matches the account had when this device's latest
// match began. This is a preference because the player may close the game before the backend has counted the
// match. The number is then needed after the next start.
static std::string MatchCountKey(const UserData& account) {
    return Format("MatchesBefore {0}", account.UserId);
}

static int CountMatches(const UserData& account) {
    const auto records = account.LifetimePlayData.find(MissionType::MatchCount);
    if (records == account.LifetimePlayData.end()) return 0;
    const auto add = [](int matches, const MissionRecord& record) { return matches + record.MeasureValue; };
    return std::accumulate(records->second.begin(), records->second.end(), 0, add);
}

static const PermanentListener<RaceChosenEvent> storeMatchCount([](const RaceChosenEvent&) {
    const UserData& player = UserDataManager::Instance().UserData;
    Preferences().Set(MatchCountKey(player), int32_t(CountMatches(player)));
});

bool WasPlayedElsewhere(const UserDataSyncEvent& account) {
    const UserData& previous = *account.Previous;
    const UserData& current = *account.NewSyncedOne;
    const int previousCount = CountMatches(previous);
    const bool hasNewMatch = previous.UserId == current.UserId && CountMatches(current) > previousCount;
    if (!hasNewMatch) return false;
    // The new match is this device's latest one, unless the account had already counted that one.
    constexpr int neverPlayedHere = -1;  // less than any number of matches, so the result is then true
    const int countBeforeLocalMatch = Preferences().Get(MatchCountKey(previous), neverPlayedHere);
    const bool wasLocalMatchAlreadyCounted = previousCount > countBeforeLocalMatch;
    return wasLocalMatchAlreadyCounted;
}

}  // namespace Orvanta

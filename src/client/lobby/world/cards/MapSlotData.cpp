/*
 * Derives what the lobby shows about a map from the backend's entry and the account of the
 * signed-in player. Nothing is cached, so each call reflects the current entry and account data.
 */
#include "lobby/world/cards/MapSlotData.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "account/UserState.h"
#include "core/Text.h"
#include "level/format/UserLevelMetaData.h"

namespace Orvanta {

LevelPublishStatus GetPublishStatus(const commons::MapPublishData& data) {
    using enum LevelPublishStatus;
    // A date that was never set has 0 seconds in protobuf, so it counts as missing.
    const auto isSet = [](const google::protobuf::Timestamp& date) { return date.seconds() > 0; };
    // Several dates can be set at once, so the order of these checks decides. A map with dates for
    // submission, approval and publication is Published, and one with both a rejection and an
    // approval is Rejected.
    if (isSet(data.featureddate())) return Featured;
    if (isSet(data.publisheddate())) return Published;
    if (isSet(data.rejecteddate())) return Rejected;
    if (isSet(data.approveddate())) return Approved;
    return isSet(data.submitteddate()) ? Submitted : Created;
}

bool MapSlotData::IsOfficial() const {
    return Entry.creatorid() == OfficialCreatorId;
}

bool MapSlotData::IsMyMap() const {
    return Entry.creatorid() == UserDataManager::Instance().UserData.UserId;
}

bool MapSlotData::Favorites() const {
    return std::ranges::count(UserDataManager::Instance().UserData.FavoriteMaps, Entry.docid()) > 0;
}

std::optional<LevelPublishStatus> MapSlotData::PublishStatus() const {
    if (!Entry.has_publishdata()) return std::nullopt;
    return GetPublishStatus(Entry.publishdata());
}

bool MapSlotData::IsPublished() const {
    // For an entry without publish data, protobuf passes a default message here, in which no date
    // is set.
    return MapPublishDataExtensions::IsPublished(Entry.publishdata());
}

bool MapSlotData::IsChangeable() const {
    using enum LevelPublishStatus;
    const std::optional<LevelPublishStatus> status = PublishStatus();
    // An empty status equals none of the three values, so a map without publish data is changeable
    // only if it is the player's own.
    return IsUnsaved() || status == Created || status == Submitted || status == Rejected;
}

static std::string CountText(ModeType mode, uint32_t count) {
    return mode == ModeType::TimeAttack ? Format("{0:N0}", count) : "N/A";
}
std::string MapSlotData::ChallengesCountText() const {
    return CountText(MapMode(), Entry.challenges());
}
std::string MapSlotData::FinishesCountText() const {
    return CountText(MapMode(), Entry.finishes());
}

commons::LeaderboardEntry MapSlotData::BestRun() const {
    // An empty leaderboard has no entry 0, so the caller gets a default entry instead.
    return Entry.leaderboard().empty() ? commons::LeaderboardEntry() : Entry.leaderboard(0);
}

float MapSlotData::ClearRate() const {
    // A map without runs has a rate of 0, which also avoids a division by zero.
    if (Entry.challenges() == 0) return 0;
    // With 30 finishes in 120 runs, the rate is 0.25. If the counts disagree, such as 5 finishes
    // in 4 runs, 1.25 is cut to 1.
    return std::min(float(Entry.finishes()) / float(Entry.challenges()), 1.f);
}

}  // namespace Orvanta

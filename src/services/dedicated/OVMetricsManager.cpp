/*
 * Collects measurements during a match as text rows in one memory buffer, then saves them to a
 * file and copies that file to a storage bucket with gsutil. InitMetrics has to run first, since
 * without a bucket path no row is written. Single events become rows at once, while counts and
 * times add up in maps until WriteCountsAndTimes turns them into rows. WriteMatch sets the mode
 * and the dimensions that later rows and the file name use, so it belongs before PushMetrics,
 * which empties the buffer into the file.
 */
#include "dedicated/OVMetricsManager.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <nlohmann/json.hpp>
#include <thread>

#include "connection/AccountSecret.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/Json.h"
#include "core/Log.h"
#include "core/Text.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "storage/DataFolder.h"

namespace Orvanta {

// Joins the dimensions with "|" rather than a comma, because commas separate the columns of a row.
// Without dimensions the text is empty, and the row ends with an empty column.
std::string BuildDimensionString(std::span<const OVMetricDimension> dimensions) {
    std::vector<std::string> texts;
    for (const OVMetricDimension& dimension : dimensions)
        texts.push_back(dimension.Key + "=" + dimension.Value);
    return Join(texts, "|");
}

void OVMetricsManager::InitMetrics(std::string_view bucket, std::string serverId) {
    // The slash at the end makes gsutil treat the target as a folder, so the uploaded file keeps
    // its own name. This path must be set before ShouldReport is called, because that only checks
    // whether the path is empty.
    _bucketPath = bucket.empty() ? "" : Format("gs://{0}/metrics/", bucket);
    _serverId = std::move(serverId);
    // Without a bucket, this object is neither plugged in as the receiver of metrics nor listening
    // to events, so nothing piles up in its maps.
    if (!ShouldReport()) return;
    Metrics.Plug(*this);
    StartListening();
}

void OVMetricsManager::WriteMetrics(std::string_view userId, std::string_view eventName,
    std::string_view value, OVMetricUnit unit, std::span<const OVMetricDimension> dimensions) {
    // Callers in this class don't need to check for a bucket themselves, because every row passes
    // through here.
    if (!ShouldReport()) return;
    const std::string row = Format("{0:yyyy-MM-dd HH:mm:ss},{1},{2},{3},{4},{5}\n", Time().UtcNow(), userId,
        eventName, value, unit, BuildDimensionString(dimensions));
    // The file is encoded in UTF-16. All names and values are ASCII characters, and UTF-16 only adds a zero
    // byte to each of them.
    for (const char character : row) _buffer += {character, '\0'};
}

namespace {

constexpr std::string_view noUserId;

// A metric that sums up a player's results of one kind in a match, such as the hits with items.
struct ResultMetric {
    // GamePlayData stores the results by the type and the measure of the missions that count them.
    commons::Mission::Type MissionType;
    commons::Mission::Measure::Type Measure;
    std::string_view Event;
    OVMetricsManager::OVMetricUnit Unit;
};
constexpr ResultMetric resultMetrics[] = {
    {commons::Mission::GameWin, commons::Mission::Measure::Time, "game_win",
        OVMetricsManager::OVMetricUnit::Seconds},
    {commons::Mission::TotalItemUse, commons::Mission::Measure::Count, "item_use",
        OVMetricsManager::OVMetricUnit::Count},
    {commons::Mission::ItemHit, commons::Mission::Measure::Count, "item_hit",
        OVMetricsManager::OVMetricUnit::Count},
};

// Returns the sum of one player's results for this metric.
int64_t SumOf(const ResultMetric& metric, const commons::GamePlayData& playData) {
    int64_t sum = 0;
    // Keys and values are parallel lists, and the smaller size keeps the index valid in both. A
    // mission type may occur under several keys, and all of them are added. For example, two
    // matching records of 3 and 2 give 5, while a record with another measure is ignored.
    for (int i = 0; i < std::min(playData.keys_size(), playData.values_size()); ++i) {
        if (playData.keys(i) != metric.MissionType) continue;
        for (const commons::MissionRecord& record : playData.values(i).records())
            if (record.measuretype() == metric.Measure) sum += record.measurevalue();
    }
    return sum;
}

}  // namespace

// Returns "user" for the id "user:device". Matches use ids of this form, but metrics don't distinguish the
// player's devices.
static std::string WithoutDevice(const std::string& uid) {
    // An id without a colon is returned whole, because find then returns npos and substr takes
    // everything.
    return uid.substr(0, uid.find(':'));
}

// Describes the match at the moment of an event, while it is still running. Rows written after the
// match use _matchDimensions instead, which come from the match report.
static std::vector<OVMetricDimension> CurrentDimensions() {
    return {{"map_key", std::string(GameManager::Room().MapDocId)},
        {"player_count", std::to_string(PlayerManager::ActivePlayerCount())}};
}

// Writes its row immediately, unlike Count and AddTime. If the player is no longer known, the
// value is dropped, because there is no user id for the row.
void OVMetricsManager::Record(PlayerRef playerRef, std::string_view metric, std::string_view value) {
    const OVMetricDimension dimensions[] = {{"agent_count", std::to_string(AgentManager::AllAgents().size())},
        {"mode", std::string(EnumName(GameModeManager::Instance().ModeType()))}};
    if (const Participant* player = PlayerManager::Get(playerRef))
        WriteMetrics(WithoutDevice(player->Uid), metric, value, OVMetricUnit::ID, dimensions);
}

// Measures the times of each hero separately, because players can switch heroes during a match.
void OVMetricsManager::AddTime(PlayerRef playerRef, std::string_view metric, double seconds) {
    const Participant* player = PlayerManager::Get(playerRef);
    // Time for an unknown player is kept under hero 0. For example, 10 seconds with hero 3 and 5
    // seconds with hero 7 become two entries, and later two rows.
    const int heroId = player ? player->HeroID : 0;
    _times[{playerRef, std::string(metric), heroId}] += seconds;
}

void OVMetricsManager::OnEvent(const PlatformObjectEvent& event) {
    const OVHeroController* runner = AgentManager::Get(event.PlayerRef);
    const Participant* player = PlayerManager::Get(event.PlayerRef);
    // Other objects can send this event too, so it counts only if the reference belongs to both a
    // runner and a participant.
    if (event.EventType != PlatformObjectEvent::E::Dead || !runner || !player) return;
    const Vector3 position = runner->Object().Position();
    const Json location = {{"_deadLocationX", position.x}, {"_deadLocationY", position.y},
        {"_aliveTime", int(Time().SinceStart() - _roundStartTime)}};
    WriteMetrics(
        WithoutDevice(player->Uid), "dead_location", location.dump(), OVMetricUnit::Obj, CurrentDimensions());
}

void OVMetricsManager::OnEvent(const GamePhaseChangedEvent& event) {
    const double now = Time().SinceStart();
    if (event.Phase == GamePhase::Running) _roundStartTime = now;
    const bool isRoundOver = event.Phase == GamePhase::RoundResult || event.Phase == GamePhase::POTG;
    const bool wasRunning = _roundStartTime > 0;
    // Either of two phases can end a round, and both can occur in the same one. Only the first
    // writes a row, because it resets the start time. For example, a start at 100.0 and a
    // RoundResult at 190.7 give 90 seconds, and a POTG after that is ignored.
    if (!isRoundOver || !wasRunning) return;
    const int seconds = int(now - _roundStartTime);
    _roundStartTime = 0;
    WriteMetrics(noUserId, "round_time", std::to_string(seconds), OVMetricUnit::Seconds, CurrentDimensions());
}

void OVMetricsManager::WriteMatch(const orchestrator::ReportMatchResultRequest& match,
    const google::protobuf::RepeatedPtrField<commons::PlayerEntry>& players) {
    // Kept for PushMetrics, which puts the mode into the file name after the report is gone.
    _mode = match.gamemode();
    // These must be set before the calls below, which all attach them to their rows. The player
    // count is the number of participants in the report, including bots.
    _matchDimensions = {{"map_key", Format("{0}-{1}", match.mapcreatorid(), match.mapname())},
        {"player_count", std::to_string(match.orderedparticipants_size())}};
    const int64_t seconds = match.matchendtimestamp().seconds() - match.matchstarttimestamp().seconds();
    WriteMetrics(noUserId, "match_time", std::to_string(seconds), OVMetricUnit::Seconds, _matchDimensions);
    for (const commons::PlayerEntry& player : players) WriteRatingAndDeck(player);
    // The two lists have the same order: one has the participants, the other has their results.
    for (int i = 0; i < std::min(match.orderedparticipants_size(), match.orderedgameplaydata_size()); ++i)
        WritePlayData(match.orderedparticipants(i), match.orderedgameplaydata(i));
    WriteCountsAndTimes();
}

void OVMetricsManager::WriteRatingAndDeck(const commons::PlayerEntry& player) {
    std::vector<std::string> deck;
    // The ids are joined with spaces, so that the whole deck fits into one column of the row.
    for (const commons::DeckItemEntry& item : player.deckitems())
        deck.push_back(std::to_string(item.deckitemid()));
    const std::string userId = WithoutDevice(player.userid());
    WriteMetrics(userId, "player", Format("{0}", player.mmr()), OVMetricUnit::Obj, _matchDimensions);
    WriteMetrics(userId, "equipped_deck", Join(deck, " "), OVMetricUnit::Obj, _matchDimensions);
}

void OVMetricsManager::WritePlayData(
    const commons::MatchParticipant& player, const commons::GamePlayData& playData) {
    const auto dimensions = MatchDimensionsWithHero(player.heroid());
    for (const ResultMetric& metric : resultMetrics) {
        const int64_t sum = SumOf(metric, playData);
        // A missing row therefore means zero. This also covers participants without results, whose
        // entry in the report is empty.
        if (sum == 0) continue;
        WriteMetrics(WithoutDevice(player.uid()), metric.Event, std::to_string(sum), metric.Unit, dimensions);
    }
}

std::vector<OVMetricDimension> OVMetricsManager::MatchDimensionsWithHero(const std::string& heroId) const {
    // Works on a copy, so that the hero of one player doesn't end up in the shared dimensions of
    // the others.
    std::vector<OVMetricDimension> dimensions = _matchDimensions;
    dimensions.push_back({"hero_id", heroId});
    return dimensions;
}

// Writes the counts and times that Count and AddTime have collected for each player, and resets them.
void OVMetricsManager::WriteCountsAndTimes() {
    // Both maps are emptied before writing. WriteMatch and PushMetrics each call this method, and
    // the second call must only write what was added in between, not the same sums again. Entries
    // whose player isn't among TotalPlayers are discarded.
    const auto counts = std::exchange(_counts, {});
    const auto times = std::exchange(_times, {});
    for (const auto& player : PlayerManager::TotalPlayers()) {
        const std::string userId = WithoutDevice(player.Uid);
        for (const auto& [key, count] : counts) {
            const auto& [playerRef, metric] = key;
            if (playerRef != player.PlayerRef) continue;
            WriteMetrics(userId, metric, std::to_string(count), OVMetricUnit::Count, _matchDimensions);
        }
        for (const auto& [key, seconds] : times) {
            const auto& [playerRef, metric, heroId] = key;
            if (playerRef != player.PlayerRef) continue;
            const auto dimensions = MatchDimensionsWithHero(std::to_string(heroId));
            // Fractions are cut off only here, after adding up. Three times of 0.6 seconds give
            // 1.8 and are written as 1, whereas cutting each one would give 0.
            WriteMetrics(userId, metric, std::to_string(int(seconds)), OVMetricUnit::Seconds, dimensions);
        }
    }
}

std::string OVMetricsManager::GetCurrentFileName(std::string_view mode) const {
    const std::string name = Format("{0:yyyy-MM-dd-HH-mm-ss}_{1}_{2}", Time().UtcNow(), mode, DeviceId());
    // An id that consists only of spaces counts as missing, and the name then ends with the device
    // id.
    return Trim(_serverId).empty() ? name : name + "_" + _serverId;
}

std::string OVMetricsManager::GetFileFullPath(std::string_view fileName) {
    return PathIn(DataFolder() + "/metrics", fileName);
}

void OVMetricsManager::SaveMetricsFile(const std::string& filePath) {
    MakeFolder(filePath.substr(0, filePath.rfind('/')));
    AppendToFile(filePath, _buffer);
    // Comes after the write, so that the rows stay in the buffer for the next attempt if writing
    // throws.
    _buffer.clear();
}

void OVMetricsManager::UploadMetricsFile(const std::string& filePath) const {
    // The array must end with a null pointer, which marks the end of the arguments. The program is
    // started directly and not through a shell, so spaces in the paths need no quotes.
    const char* arguments[] = {"gsutil", "-q", "cp", filePath.c_str(), _bucketPath.c_str(), nullptr};
    ConsoleLog(LogLevel::Warning, Format("metric upload arguments: {0} {1}", filePath, _bucketPath));
    pid_t process = 0;
    if (posix_spawnp(&process, arguments[0], nullptr, nullptr, const_cast<char**>(arguments), environ) != 0)
        return ConsoleLog(LogLevel::Error, "Upload error: can't start gsutil");
    constexpr std::chrono::seconds timeout{10};
    constexpr std::chrono::milliseconds pollInterval{10};
    // Polls up to 1000 times, which is 10 seconds divided by 10 milliseconds, and blocks the
    // calling thread meanwhile.
    for (int i = 0; i < timeout / pollInterval; ++i) {
        int exitStatus = 0;
        // With WNOHANG, waitpid returns 0 as long as the process is running. The status is nonzero
        // both after an exit code other than 0 and after an end by a signal.
        const bool hasEnded = waitpid(process, &exitStatus, WNOHANG) != 0;
        if (hasEnded && exitStatus != 0) ConsoleLog(LogLevel::Error, "Upload error: gsutil has failed");
        if (hasEnded) return;
        std::this_thread::sleep_for(pollInterval);
    }
    kill(process, SIGKILL);
    // Collects the killed process, which would otherwise remain as a zombie for as long as the
    // server runs.
    waitpid(process, nullptr, 0);
    ConsoleLog(LogLevel::Error, "Upload error: gsutil hasn't finished in time");
}

void OVMetricsManager::PushMetrics() {
    WriteCountsAndTimes();  // those that were measured since WriteMatch
    // Checked after the line above, which may still add rows. Without any rows, neither a file nor
    // an upload is made.
    if (_buffer.empty()) return;
    const std::string file = GetFileFullPath(GetCurrentFileName(_mode));
    try {
        SaveMetricsFile(file);
    } catch (const std::exception&) {
        return LogCurrentException("Can't save the metrics");
    }
    // The buffer is already empty here, so a failed upload isn't repeated by the next call. The
    // rows then exist only in the local file, which isn't deleted.
    UploadMetricsFile(file);
}

}  // namespace Orvanta

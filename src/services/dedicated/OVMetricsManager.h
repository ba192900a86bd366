#pragma once

#include <map>
#include <span>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "definition/orchestrator.pb.h"
#include "foundations/Singleton.h"
#include "interfaces/Metrics.h"
#include "level/objects/PlatformObjectEvent.h"
#include "match/phases/GamePhaseChangedEvent.h"

namespace Orvanta {

// A circumstance in which a value was measured, such as the map.
struct OVMetricDimension {
    std::string Key, Value;
};
// Returns a text such as "map_key=Orvanta-Canyon|player_count=4".
std::string BuildDimensionString(std::span<const OVMetricDimension> dimensions);

// Measures matches on a region's game servers for the game's designers: how long they last, and what players
// use in them. Writes the values as rows into a file, and uploads it to the region's storage bucket. Does
// nothing if the region has no bucket.
class OVMetricsManager final : public Singleton<OVMetricsManager>,
                               MetricsInterface,
                               Listeners<PlatformObjectEvent, GamePhaseChangedEvent> {
public:
    ~OVMetricsManager() override { Metrics.Unplug(); }

    enum class OVMetricUnit { Count, Seconds, ID, Obj };

    void InitMetrics(std::string_view bucket, std::string serverId);
    bool ShouldReport() const { return !_bucketPath.empty(); }

    // Adds a row to the file. `userId` is empty if the value doesn't belong to a player.
    void WriteMetrics(std::string_view userId, std::string_view eventName, std::string_view value,
        OVMetricUnit unit, std::span<const OVMetricDimension> dimensions);
    // Writes the metrics of a match: those in its report, and the sums that Count and AddTime have collected.
    void WriteMatch(const orchestrator::ReportMatchResultRequest& match,
        const google::protobuf::RepeatedPtrField<commons::PlayerEntry>& players);
    // Writes and uploads the file. Blocks for up to 10 seconds. Only logs errors, so that a finished match
    // doesn't count as failed.
    void PushMetrics();

    std::string GetCurrentFileName(std::string_view mode) const;
    static std::string GetFileFullPath(std::string_view fileName);
    void SaveMetricsFile(const std::string& filePath);
    void UploadMetricsFile(const std::string& filePath) const;

private:
    void Count(PlayerRef player, std::string_view metric) override {
        ++_counts[{player, std::string(metric)}];
    }
    void Record(PlayerRef player, std::string_view metric, std::string_view value) override;
    void AddTime(PlayerRef player, std::string_view metric, double seconds) override;
    void OnEvent(const PlatformObjectEvent& event) override;    // measures where runners die
    void OnEvent(const GamePhaseChangedEvent& event) override;  // measures how long rounds take

    void WriteRatingAndDeck(const commons::PlayerEntry& player);
    void WritePlayData(const commons::MatchParticipant& player, const commons::GamePlayData& playData);
    void WriteCountsAndTimes();
    std::vector<OVMetricDimension> MatchDimensionsWithHero(const std::string& heroId) const;

    std::vector<OVMetricDimension> _matchDimensions;
    std::map<std::pair<PlayerRef, std::string>, int> _counts;          // by player and metric
    std::map<std::tuple<PlayerRef, std::string, int>, double> _times;  // seconds by player, metric and hero
    double _roundStartTime = 0;                                        // 0 if no round is running
    std::string _bucketPath, _serverId, _mode;
    std::string _buffer;  // UTF-16, little-endian
};

}  // namespace Orvanta

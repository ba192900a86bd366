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

struct OVMetricDimension {
    std::string Key, Value;
};
std::string BuildDimensionString(
    std::span<const OVMetricDimension> dimensions);  // "map_key=Orvanta-Canyon|player_count=4"

// What designers want to know of matches on a region's servers: how long they last, what is used, and by whom. The rows go into
// a file, and the file to the region's store. A region without a store measures nothing.
class OVMetricsManager final : public Singleton<OVMetricsManager>,
                               MetricsInterface,
                               Listeners<PlatformObjectEvent, GamePhaseChangedEvent> {
public:
    ~OVMetricsManager() override { Metrics.Unplug(); }

    enum class OVMetricUnit { Count, Seconds, ID, Obj };

    void InitMetrics(std::string_view bucket, std::string serverId);
    bool ShouldReport() const { return !_bucketPath.empty(); }

    void WriteMetrics(std::string_view player, std::string_view eventName, std::string_view value,
        OVMetricUnit unit, std::span<const OVMetricDimension> dimensions);
    // All that a match's report says of those who took part.
    void WriteMatch(const orchestrator::ReportMatchResultRequest& match,
        const google::protobuf::RepeatedPtrField<commons::PlayerEntry>& players);
    void PushMetrics();  // waits for the upload, for 10 seconds at most

    std::string GetCurrentFileName(std::string_view mode) const;
    static std::string GetFileFullPath(std::string_view fileName);
    void SaveMetricsFile(const std::string& filePath);
    void UploadMetricsFile(const std::string& filePath) const;

private:
    void Count(PlayerRef player, std::string_view what) override { ++_counts[{player, std::string(what)}]; }
    void Tell(PlayerRef who, std::string_view what, std::string_view which) override;
    void AddTime(PlayerRef player, std::string_view what, double seconds) override;
    void OnEvent(const PlatformObjectEvent& event) override;    // where runners die
    void OnEvent(const GamePhaseChangedEvent& event) override;  // how long rounds take

    void WriteGathered();

    std::vector<OVMetricDimension> _match;  // of which the rows speak
    std::map<std::pair<PlayerRef, std::string>, int> _counts;
    std::map<std::tuple<PlayerRef, std::string, int>, double> _times;  // by the hero with whom they ran, too
    double _roundBegan = 0;
    std::string _bucketPath, _serverId, _mode;
    std::string _buffer;  // UTF-16, little-endian
};

}  // namespace Orvanta

/*
 * Tests the metrics of a match from their collection to the file in the data folder and its
 * upload. InitMetrics has to come first, then WriteMatch turns the match and the collected times
 * into rows, and PushMetrics saves and uploads them. A script named like the upload tool is put at
 * the front of PATH, so the tests see the arguments or provoke a failure without a network.
 */
#include "dedicated/OVMetricsManager.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "core/Clock.h"
#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "match/players/Participant.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"
#include "support/TestSession.h"

namespace Orvanta {
namespace {

// Returns the text of the match's only metrics file, which is encoded in UTF-16.
std::string ReadMetricsFile() {
    const std::string folder = DataFolder() + "/metrics";
    std::string rows;
    // Each ASCII character takes two bytes in UTF-16, one of them zero, so dropping the zeros
    // leaves plain text. This works only while the rows are pure ASCII.
    for (const char byte : ReadFile(folder + "/" + ListFiles(folder).at(0)))
        if (byte) rows += byte;
    return rows;
}

TEST(MatchMetrics, CountTimesSeparatelyForEachRunnerOfAPlayer) {
    TestSession session(0);
    session.Join();
    session.OnHost([&] {
        Time().Drive(DateTime::FromUnixSeconds(1'800'000'000));
        SetDataFolder(FreshFolder());
        DataManager::Load();
        const PlayerRef player = PlayerRef::FromId(10);
        Participant& racer =
            *session.Host().Spawn("templates/bot", {}, {}, player)->Object().Get<Participant>();
        racer.Uid = "kim:laptop";
        OVMetricsManager& metrics = OVMetricsManager::Instance();
        metrics.InitMetrics("bucket", "");
        // The hero is changed between the two calls, so the times 3 and 5 must stay in separate
        // rows instead of adding up to 8. The rows come out by hero, 2 before 7, not in the order
        // of the calls.
        racer.HeroID = 7;
        Metrics->AddTime(player, "holding_first", 3);
        racer.HeroID = 2;
        Metrics->AddTime(player, "holding_first", 5);
        metrics.WriteMatch({}, {});
        // Only saves the file, because there is no storage to which it could be uploaded.
        metrics.SaveMetricsFile(OVMetricsManager::GetFileFullPath("match"));
        // Only the part of the Uid before the colon is written, and the map key is a lone dash
        // because the empty match has neither a creator nor a name of a map.
        EXPECT_EQ(ReadMetricsFile(),
            "2027-01-15 08:00:00,,match_time,0,Seconds,map_key=-|player_count=0\n"
            "2027-01-15 08:00:00,kim,holding_first,5,Seconds,map_key=-|player_count=0|hero_id=2\n"
            "2027-01-15 08:00:00,kim,holding_first,3,Seconds,map_key=-|player_count=0|hero_id=7\n");
    });
}

// The test replaces the upload tool by a script that records its arguments.
TEST(MatchMetrics, AreUploadedIfTheRegionHasABucket) {
    const std::string tools = FreshFolder(), previousPath = std::getenv("PATH");
    ReplaceFile(
        tools + "/gsutil", Format("#!/bin/sh\nprintf '%s\\n' \"$@\" >'{0}/arguments'\n", tools), 0700);
    setenv("PATH", (tools + ":" + previousPath).c_str(), 1);
    orchestrator::ReportMatchResultRequest match;
    match.set_gamemode("Main");
    match.set_mapcreatorid("Orvanta");
    match.set_mapname("Canyon");
    // The start of the match is not set and counts as 0, so the match time is 100 seconds.
    match.mutable_matchendtimestamp()->set_seconds(100);
    match.add_orderedparticipants()->set_uid("kim:laptop");
    match.mutable_orderedparticipants(0)->set_heroid("7");
    // Gameplay data belongs to the participant at the same index, which is why the count of 3
    // appears in the row of kim with hero 7.
    commons::GamePlayData& data = *match.add_orderedgameplaydata();
    data.add_keys(commons::Mission::TotalItemUse);
    commons::MissionRecord& record = *data.add_values()->add_records();
    record.set_measuretype(commons::Mission::Measure::Count);
    record.set_measurevalue(3);
    for (const std::string bucket : {"", "bucket"}) {
        // Each round has its own instance and data folder, so the round with a bucket can't find
        // rows or files of the one without.
        GameInstance instance;
        const GameInstance::Scope scope(instance);
        Time().Drive(DateTime::FromUnixSeconds(1'800'000'000));
        SetDataFolder(FreshFolder());
        OVMetricsManager& metrics = OVMetricsManager::Instance();
        metrics.InitMetrics(bucket, "127.0.0.1:7000");
        metrics.WriteMatch(match, {});
        metrics.PushMetrics();
        const std::vector<std::string> files = ListFiles(DataFolder() + "/metrics");
        EXPECT_EQ(files.size(), bucket.empty() ? 0u : 1u);
        if (files.empty()) continue;
        EXPECT_TRUE(files[0].starts_with("2027-01-15-08-00-00_Main_")) << files[0];
        EXPECT_EQ(ReadMetricsFile(),
            "2027-01-15 08:00:00,,match_time,100,Seconds,map_key=Orvanta-Canyon|player_count=1\n"
            "2027-01-15 08:00:00,kim,item_use,3,Count,map_key=Orvanta-Canyon|player_count=1|hero_id=7\n");
        // The script's output is read right after PushMetrics, so the upload has to be finished
        // when that returns.
        EXPECT_EQ(ReadFile(tools + "/arguments"),
            Format("-q\ncp\n{0}/metrics/{1}\ngs://bucket/metrics/\n", DataFolder(), files[0]));
    }
    setenv("PATH", previousPath.c_str(), 1);
}

TEST(MatchMetrics, LogAnErrorIfTheirUploadFails) {
    const std::string tools = FreshFolder(), previousPath = std::getenv("PATH");
    ReplaceFile(tools + "/gsutil", "#!/bin/sh\nexit 1\n", 0700);
    setenv("PATH", (tools + ":" + previousPath).c_str(), 1);
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    std::string errors;
    // Joins the texts of all errors, so the exact comparison below also fails if a second error is
    // logged.
    const LogRedirection capture([&errors](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error) errors += text;
    });
    // The file doesn't have to exist, because the script fails without looking at its arguments.
    OVMetricsManager::Instance().UploadMetricsFile("match");
    setenv("PATH", previousPath.c_str(), 1);
    EXPECT_EQ(errors, "Upload error: gsutil has failed");
}

// An error would make the server report a finished match as failed.
TEST(MatchMetrics, LogAnErrorIfTheyCannotBeSaved) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    SetDataFolder(FreshFolder());
    ReplaceFile(DataFolder() + "/metrics", "a file where the folder should be");
    OVMetricsManager& metrics = OVMetricsManager::Instance();
    // Needs a bucket, since without one no file would be written and nothing could fail.
    metrics.InitMetrics("bucket", "");
    metrics.WriteMatch({}, {});
    std::string errors;
    const LogRedirection capture([&errors](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error) errors += text;
    });
    EXPECT_NO_THROW(metrics.PushMetrics());
    EXPECT_TRUE(errors.starts_with("Can't save the metrics: ")) << errors;
}

}  // namespace
}  // namespace Orvanta

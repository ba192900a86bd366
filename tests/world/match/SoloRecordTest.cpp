#include <gtest/gtest.h>

#include "core/Clock.h"
#include "core/Peer.h"
#include "data/DataManager.h"
#include "loop/Frame.h"
#include "match/launch/PlayMatch.h"
#include "ports/Account.h"

namespace Orvanta {
namespace {

TEST(SoloRecord, ReachesTheAccountAfterATimeAttack) {
    Peer peer;
    const Peer::Scope scope(peer);
    Time().Drive({});
    DataManager::Load();
    struct : AccountPort {
        std::vector<SoloRecord> Records;
        Task<> PostRecord(SoloRecord record) override { return Records.push_back(record), Task<>(); }
    } account;
    Account.Plug(account);
    std::vector<std::string> options{"--mode", "TimeAttack", "--seed", "1", "--autoplay"};
    const auto match = PlayMatch(MatchChoice::TakeFrom(options));
    while (!match.Done()) RunFrame(1. / 60);
    match.Result();
    ASSERT_EQ(account.Records.size(), 1u);
    const SoloRecord& record = account.Records[0];
    EXPECT_FALSE(record.MapDocId.empty());
    EXPECT_NE(record.HeroID, 0);
    EXPECT_TRUE(record.PlayData.contains(MissionType::MatchCount));
    EXPECT_GT(record.End, record.Start);
}

}  // namespace
}  // namespace Orvanta

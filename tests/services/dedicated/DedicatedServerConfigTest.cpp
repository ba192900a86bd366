/*
 * Tests how command line arguments become a DedicatedServerConfig: Resolve reads pairs of an
 * option and its value, collects those starting with -P as session properties, and throws if a
 * value is invalid or a property is repeated.
 */
#include "dedicated/DedicatedServerConfig.h"

#include <gtest/gtest.h>

#include "core/GameInstance.h"

namespace Orvanta {
namespace {

using Arguments = CommandLineUtils::Arguments;

class DedicatedServer : public testing::Test {
    GameInstance instance;
    GameInstance::Scope scope{instance};
};

TEST_F(DedicatedServer, IsSetUpByItsOptions) {
    // Upper case "TRUE" counts as true but "yes" doesn't, and "-7.5" is taken as a value despite
    // its leading dash.
    const auto config = DedicatedServerConfig::Resolve(
        Arguments{"-stage", "PROD", "-enable-bots", "TRUE", "-verbose", "yes", "-easy-bot-until-mmr", "-7.5",
            "-PmaxPlayers", "4", "-Pmode", "race", "-region", "eu", "-session"});
    EXPECT_EQ(config.Stage, StageType::Prod);
    EXPECT_TRUE(config.BotsEnabled);
    EXPECT_FALSE(config.Verbose);
    EXPECT_EQ(config.EasyBotUntilMmr, -7.5f);
    EXPECT_EQ(config.SessionName, "") << "an option without a value should be ignored";
    EXPECT_EQ(config.ToString(),
        "[DedicatedServerConfig]: SessionName=, Region=eu, SessionProperties=maxPlayers=4, mode=race, ]");
    (*CommandLineUtils::ArgsForced)["-region"] = "us";
    EXPECT_EQ(DedicatedServerConfig::Resolve(Arguments{"-region", "eu"}).Region, "us");
}

TEST_F(DedicatedServer, RejectsInvalidOptions) {
    for (const Arguments& arguments : {Arguments{"-stage", "moon"}, Arguments{"-normal-bot-until-mmr", "few"},
             Arguments{"-Pmode", "race", "-Pmode", "goal"}})
        EXPECT_THROW(DedicatedServerConfig::Resolve(arguments), std::invalid_argument) << arguments[0];
}

}  // namespace
}  // namespace Orvanta

/*
 * Checks that a client lets a player onto a home server only after he has confirmed the
 * fingerprint of its certificate. Three clients in turn share one data folder and go to the same
 * address, where first one server listens, then another, then the first again. What an earlier
 * client stored thus decides what a later one shows: a question, a warning or nothing.
 */
#include "BackendServer.h"
#include "account/OVServiceEndpointFactory.h"
#include "support/FreshFolder.h"
#include "title/TestClient.h"
#include "web/CertificateFingerprint.h"

namespace Orvanta {
namespace {

// The data of a home server that other devices can reach, here at 127.0.0.2.
struct HomeServerData {
    // Made once for each object, so a server that is opened again finds its earlier data, which
    // the last part of the test needs to meet the same certificate.
    const std::string Folder = FreshFolder();

    BackendServer Open(int port = 0) const {
        return BackendServer({.Folder = Folder, .Port = port, .OpenAt = "127.0.0.2"});
    }
};

std::string PortOf(const BackendServer& backend) {
    return backend.Address().substr(backend.Address().rfind(':') + 1);
}

TEST(HomeServer, IsTrustedOnceThePlayerHasConfirmedItsFingerprint) {
    const HomeServerData kimsServer, otherServer;
    const std::string ownFolder = FreshFolder();
    std::string port;
    const auto connectTo = [&](const BackendServer& backend) {
        port = PortOf(backend);
        auto player = std::make_unique<TestClient>("", "", ownFolder);
        player->On([&] { OVServiceEndpointFactory::SetHomeServer("127.0.0.2:" + port); });
        return player;
    };
    {
        const BackendServer backend = kimsServer.Open();
        const auto player = connectTo(backend);
        ASSERT_TRUE(player->WaitsFor("_btnCancel"));
        EXPECT_TRUE(
            player->Reads("_messageTxt").find(FingerprintOf(backend.Certificate())) != std::string::npos);
        player->RunFrames(60);  // the buttons are disabled at first
        player->Touch("_btnConfirm");
        EXPECT_TRUE(player->WaitsFor("_btnSkip")) << "the game should start after the confirmation";
    }
    {
        // Takes over the port that the first server got, because the address must stay the same
        // while the certificate differs.
        const BackendServer backend = otherServer.Open(std::stoi(port));
        const auto player = connectTo(backend);
        ASSERT_TRUE(player->WaitsFor("_btnCancel"));
        EXPECT_TRUE(player->Reads("_messageTxt").find("different mark") != std::string::npos);
        player->RunFrames(60);
        player->Touch("_btnCancel");
        ASSERT_TRUE(player->WaitsFor("_btnGoToLobby"));
        EXPECT_FALSE(player->On([] { return AuthManager::Instance().IsSignedIn(); }));
    }
    const BackendServer backend = kimsServer.Open(std::stoi(port));
    const auto player = connectTo(backend);
    EXPECT_TRUE(player->RunUntil([] { return AuthManager::Instance().IsSignedIn(); }));
    EXPECT_FALSE(player->Sees("_btnCancel")) << "a confirmed fingerprint shouldn't be asked for again";
}

}  // namespace
}  // namespace Orvanta

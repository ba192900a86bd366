#include <grpcpp/create_channel.h>
#include <grpcpp/security/credentials.h>
#include <grpcpp/support/channel_arguments.h>
#include <gtest/gtest.h>

#include <memory>

#include "TestPlayer.h"
#include "calls/Session.h"
#include "core/Clock.h"
#include "core/Peer.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

using namespace std::chrono_literals;

class LocalBackendPresence : public testing::Test {
protected:
    Peer peer;
    Peer::Scope scope{peer};

    LocalBackendPresence() { Time().Drive({}); }

    static auto Join(const GrpcChannel& channel, const std::string& token) {
        return channel.Open(Calls::Session::SessionStream, {{"token", token}});
    }
};

// As the game's, but it asks every second whether the server is still there.
GrpcChannel AnxiousChannel(const LocalBackend& backend) {
    grpc::ChannelArguments arguments;
    arguments.SetInt(GRPC_ARG_KEEPALIVE_TIME_MS, 1000);
    arguments.SetInt(GRPC_ARG_KEEPALIVE_PERMIT_WITHOUT_CALLS, 1);
    arguments.SetInt(GRPC_ARG_HTTP2_MAX_PINGS_WITHOUT_DATA, 0);
    return GrpcChannel(grpc::CreateCustomChannel(backend.Address().substr(strlen("https://")),
        grpc::SslCredentials({.pem_root_certs = backend.Certificate()}), arguments));
}

// A server that finds the client too anxious hangs up after the third time.
TEST_F(LocalBackendPresence, LastsHoweverOftenTheClientAsksWhetherItIsThere) {
    const LocalBackend patient({.Folder = FreshFolder(), .PingInterval = 500ms});
    const LocalBackend impatient({.Folder = FreshFolder(), .PingInterval = 300s});
    auto lasting = Join(AnxiousChannel(patient), TestPlayer(patient).Token);
    auto cut = Join(AnxiousChannel(impatient), TestPlayer(impatient).Token);
    const auto news = lasting.Read(), end = cut.Read();
    RunUntil([&] { return end.Done(); });
    EXPECT_EQ(CodeOf(end), StatusCode::Unavailable);
    EXPECT_FALSE(news.Done());
    EXPECT_EQ(CodeOf(lasting.Write({})), StatusCode::OK);
}

// The client comes back after this end, and after no other.
TEST_F(LocalBackendPresence, EndsAsUnavailableWithTheBackend) {
    auto backend = std::make_unique<LocalBackend>(LocalBackend::Settings{.Folder = FreshFolder()});
    const TestPlayer kim(*backend);
    auto stream = Join(kim.Channel(), kim.Token);
    EXPECT_EQ(CodeOf(stream.Write({})), StatusCode::OK);
    kim.State();  // an answer on the same line: the stream has arrived before it
    backend.reset();
    EXPECT_EQ(CodeOf(stream.Read()), StatusCode::Unavailable);
}

TEST_F(LocalBackendPresence, IsForThoseWhoHaveSignedIn) {
    const LocalBackend backend({.Folder = FreshFolder()});
    EXPECT_EQ(CodeOf(Join(TestPlayer(backend).Channel(), "made up").Read()), StatusCode::Unauthenticated);
}

}  // namespace
}  // namespace Orvanta

#include "dedicated/ServeMatch.h"

#include <limits>

#include "account/OVServiceEndpointFactory.h"
#include "core/Log.h"
#include "core/Text.h"
#include "dedicated/OVMetricsManager.h"
#include "dedicated/OrchestratorServiceClient.h"
#include "foundations/Numbers.h"
#include "loop/MainLoop.h"
#include "match/launch/PlayMatch.h"
#include "network/transport/EnetTransport.h"
#include "tasks/Waits.h"

namespace Orvanta {

bool IsDedicatedServer(std::span<const std::string> arguments) {
    return CommandLineUtils::TryGetArg(arguments, {CommandLineUtils::ORCHESTRATOR_ARG_NAME}).has_value();
}

// Listens at the address to which players connect, such as "127.0.0.1:41234". If the address is only a port,
// such as ":41234", the backend adds the IP address.
static std::unique_ptr<EnetTransport> ListenAt(const std::string& address) {
    constexpr int maxPort = std::numeric_limits<uint16_t>::max();
    const size_t colon = address.rfind(':');
    const bool hasPort = colon != address.npos;
    const auto port = hasPort ? ParseNumber<int32_t>(address.substr(colon + 1)) : std::nullopt;
    if (!port || *port < 0 || *port > maxPort)
        throw std::runtime_error(Format("-server-id: '{0}' isn't an address like 127.0.0.1:41234", address));
    return EnetTransport::Listen(uint16_t(*port), address.substr(0, colon));
}

// Returns the address with the port on which the server listens. If the requested port is 0, the system has
// chosen a free one.
static std::string WithPort(const std::string& requestedAddress, int port) {
    const std::string ipAddress = requestedAddress.substr(0, requestedAddress.rfind(':'));
    return Format("{0}:{1}", ipAddress, port);
}

// Prepares the metrics and the calls to the backend. Both use the server's address as its id.
static void InitReporting(
    const DedicatedServerConfig& config, const std::string& serverAddress, const std::string& hostId) {
    if (!config.Region.empty()) OVServiceEndpointFactory::SetCurrentRegion(config.Region);
    const std::string& bucket = OVServiceEndpointFactory::CurrentStageInfo().StorageBucketPath;
    OVMetricsManager::Instance().InitMetrics(bucket, serverAddress);
    OrchestratorServiceClient::Instance().Init(config, serverAddress, hostId);
}

static Task<> RunMatch(DedicatedServerConfig config, std::unique_ptr<Transport> transport) {
    const Task<NetworkRoomInfo> waitForMatch = OrchestratorServiceClient::Instance().StandbyInTask();
    const NetworkRoomInfo room = co_await waitForMatch;
    // Autoplay limits the duration of the match. It also lets a bot play for this peer's player, but a server
    // has no player of its own.
    constexpr bool hasTimeLimit = true;
    const auto match = PlayMatch({.Room = room,
                                     .IsServer = true,
                                     .Autoplay = hasTimeLimit,
                                     .FillWithBots = config.BotsEnabled && room.Mode == ModeType::Main,
                                     .DifficultyAsNickname = config.DifficultyAsNickname},
        SessionMode::Server, std::move(transport));
    co_await match;
}

Task<DedicatedServerLifecycle> ServeMatch(std::span<const std::string> arguments) {
    const DedicatedServerConfig config = DedicatedServerConfig::Resolve(arguments);
    ConsoleLog(config.ToString());
    // A server's id is the address to which players connect. If it has no IP address, the backend adds one.
    constexpr const char* anyFreePort = ":0";
    const std::string requestedAddress =
        CommandLineUtils::TryGetArg(arguments, {CommandLineUtils::SERVER_ID_ARG_NAME}).value_or(anyFreePort);
    // The id of the machine on which the server runs, if the command line contains one. This is only
    // information for the backend.
    const std::string hostId =
        CommandLineUtils::TryGetArg(arguments, {CommandLineUtils::HOST_ID_ARG_NAME}).value_or("");
    auto transport = ListenAt(requestedAddress);
    const int port = transport->Port();
    const std::string serverId = WithPort(requestedAddress, port);
    InitReporting(config, serverId, hostId);
    if (!OrchestratorServiceClient::WasStartedByBackend())
        ConsoleLog(Format("Stands by for {0} at port {1}", config.OrchestratorAddress, port));
    const Task<> match = RunMatch(config, std::move(transport));
    try {
        co_await match;
        OVMetricsManager::Instance().PushMetrics();
        co_return DedicatedServerLifecycle::Terminated;
    } catch (const std::exception&) {
        LogCurrentException("The match has failed");
        co_return DedicatedServerLifecycle::Failed;
    }
}

Task<> QuitAfterReporting(DedicatedServerLifecycle lifecycle) {
    ConsoleLog(Format("QuitAfterReporting begin: {0}", lifecycle));
    GameServer->Update(lifecycle);
    co_await Until([] { return !GameServer->IsReporting(); });
    ConsoleLog("QuitAfterReporting end");
    RequestQuit();
}

}  // namespace Orvanta

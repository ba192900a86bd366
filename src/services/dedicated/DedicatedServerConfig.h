#pragma once

#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "core/GameInstance.h"
#include "data/regions/StageInfo.h"

namespace Orvanta {

namespace CommandLineUtils {

using Arguments = std::vector<std::string>;

inline constexpr std::string_view SERVER_ID_ARG_NAME = "-server-id";
inline constexpr std::string_view HOST_ID_ARG_NAME = "-host-id";
inline constexpr std::string_view ORCHESTRATOR_ARG_NAME = "-orchestrator-address";

// Go before those of the program.
inline const PerGame<std::map<std::string, std::string, std::less<>>> ArgsForced;

// The argument behind the first that has one of these names. The last of all is no option.
std::optional<std::string> TryGetArg(
    std::span<const std::string> arguments, std::initializer_list<std::string_view> names);
// Of all that begin with the prefix: their names without it, and what follows each.
std::vector<std::pair<std::string, std::string>> GetArgumentList(
    std::span<const std::string> arguments, std::string_view prefix);

}  // namespace CommandLineUtils

// With what a dedicated server was started, as the orchestrator writes it: "-region us -enable-bots true".
struct DedicatedServerConfig {
    bool Verbose = false;
    std::string SessionName;
    StageType Stage = StageType::Prod;
    std::string Region;
    std::string MapCreatorId, MapName;
    std::string OrchestratorAddress, OrchestratorCert;
    std::string FrontendCert, FrontendAddress;  // no option sets them
    std::string ServerType;
    bool BotsEnabled = false;
    bool DifficultyAsNickname = false;
    float EasyBotUntilMmr = 0, NormalBotUntilMmr = 0;
    // "-PmaxPlayers 4" and the like; what reads as a whole number is one.
    std::vector<std::pair<std::string, std::variant<int32_t, std::string>>> SessionProperties;

    // An error names the option that makes no sense.
    static DedicatedServerConfig Resolve(std::span<const std::string> arguments);
    std::string ToString() const;
};

}  // namespace Orvanta

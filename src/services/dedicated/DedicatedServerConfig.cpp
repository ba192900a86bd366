/*
 * Turns the command line of a dedicated server into a DedicatedServerConfig. Resolve looks up each
 * named option with TryGetArg and converts its text to the type of the field, while options that
 * begin with "-P" are collected by GetArgumentList and become session properties. Entries in
 * ArgsForced take precedence over the command line, but only for the named options. An unknown
 * stage, a malformed float or a repeated property throws std::invalid_argument, so the caller gets
 * no half-filled config.
 */
#include "dedicated/DedicatedServerConfig.h"

#include <algorithm>
#include <stdexcept>

#include "core/EnumNames.h"
#include "core/Text.h"
#include "foundations/Numbers.h"

namespace Orvanta {

std::optional<std::string> CommandLineUtils::TryGetArg(
    std::span<const std::string> arguments, std::initializer_list<std::string_view> names) {
    const std::string_view mainName = *names.begin();
    // Forced values are found only under the first name in `names`, so an entry under an alias has
    // no effect. Resolve passes a single name, dash included, such as "-region".
    if (const auto forced = ArgsForced->find(mainName); forced != ArgsForced->end()) return forced->second;
    // The last argument has no value after it, so it is never matched as a name. If an option is
    // repeated, the first one wins: "-region eu -region us" gives "eu".
    for (size_t i = 0; i + 1 < arguments.size(); ++i)
        if (std::ranges::count(names, std::string_view(arguments[i])) > 0) return arguments[i + 1];
    return {};
}

std::vector<std::pair<std::string, std::string>> CommandLineUtils::GetArgumentList(
    std::span<const std::string> arguments, std::string_view prefix) {
    std::vector<std::pair<std::string, std::string>> options;
    for (size_t i = 0; i + 1 < arguments.size(); ++i) {
        std::string name(Trim(arguments[i]));
        if (!name.starts_with(prefix)) continue;
        while (name.find(prefix) != name.npos) name.erase(name.find(prefix), prefix.size());
        // Repeated names are kept, in the order of the command line. The caller decides whether
        // they are an error.
        options.emplace_back(name, arguments[i + 1]);
    }
    return options;
}

namespace {

// Accepts the name of a StageType or its number.
StageType ParseStage(const std::string& text) {
    using enum StageType;
    // Only the stages in this list are accepted, so a new StageType must be added here too. Upper
    // and lower case are equal in names.
    for (const auto stage : {Unknown, Prod})
        if (Lower(text) == Lower(EnumName(stage)) || text == std::to_string(int(stage))) return stage;
    throw std::invalid_argument(Format("-stage: '{0}' is unknown", text));
}

float ParseFloat(std::string_view option, const std::string& text) {
    const auto number = ParseNumber<float>(text);
    if (!number) throw std::invalid_argument(Format("{0}: '{1}' isn't a number", option, text));
    return *number;
}

// Returns the names and values of options such as "-PmaxPlayers 4".
std::vector<DedicatedServerConfig::SessionProperty> ReadSessionProperties(
    std::span<const std::string> arguments) {
    std::vector<DedicatedServerConfig::SessionProperty> properties;
    for (const auto& [name, value] : CommandLineUtils::GetArgumentList(arguments, "-P")) {
        for (const auto& [earlierName, _] : properties)
            if (earlierName == name) throw std::invalid_argument(Format("-P{0} is given twice", name));
        // The value's text decides the type: "4" is stored as an int32_t, and text that isn't a
        // number stays a string.
        if (const auto number = ParseNumber<int32_t>(value))
            properties.emplace_back(name, *number);
        else
            properties.emplace_back(name, value);
    }
    return properties;
}

}  // namespace

DedicatedServerConfig DedicatedServerConfig::Resolve(std::span<const std::string> arguments) {
    DedicatedServerConfig config;
    // Sets the field to the value of the option, converted to the field's type. Leaves the field unchanged if
    // the option is missing.
    const auto read = [arguments](std::string_view option, auto& field) {
        const std::optional<std::string> text = CommandLineUtils::TryGetArg(arguments, {option});
        if (!text) return;
        using Field = std::remove_reference_t<decltype(field)>;
        // The branch is chosen at compile time, because each assignment compiles only for its own
        // field type. For a bool, "TRUE" gives true, and other text, even "1", gives false without
        // an error. The last branch needs a field that accepts a string.
        if constexpr (std::is_same_v<Field, bool>)
            field = Lower(*text) == "true";
        else if constexpr (std::is_same_v<Field, float>)
            field = ParseFloat(option, *text);
        else if constexpr (std::is_same_v<Field, StageType>)
            field = ParseStage(*text);
        else
            field = *text;
    };
    read("-verbose", config.Verbose);
    read("-session", config.SessionName);
    read("-stage", config.Stage);
    read("-region", config.Region);
    read("-mapCreatorId", config.MapCreatorId);
    read("-mapName", config.MapName);
    read(CommandLineUtils::ORCHESTRATOR_ARG_NAME, config.OrchestratorAddress);
    read("-orchestrator-cert", config.OrchestratorCert);
    read("-server-type", config.ServerType);
    read("-enable-bots", config.BotsEnabled);
    read("-difficulty-as-nickname", config.DifficultyAsNickname);
    read("-easy-bot-until-mmr", config.EasyBotUntilMmr);
    read("-normal-bot-until-mmr", config.NormalBotUntilMmr);
    config.SessionProperties = ReadSessionProperties(arguments);
    return config;
}

std::string DedicatedServerConfig::ToString() const {
    std::string text = Format(
        "[DedicatedServerConfig]: SessionName={0}, Region={1}, SessionProperties=", SessionName, Region);
    // A property holds either a number or a string, so the generic lambda is compiled once for
    // each type.
    for (const auto& [name, value] : SessionProperties)
        text += std::visit(
            [&name](const auto& typedValue) { return Format("{0}={1}, ", name, typedValue); }, value);
    return text + "]";
}

}  // namespace Orvanta

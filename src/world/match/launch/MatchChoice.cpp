#include <charconv>

#include "core/Text.h"
#include "data/maps/ThemeData.h"
#include "match/launch/PlayMatch.h"

namespace Orvanta {

namespace {

template <class Number>
Number NumberFrom(std::string_view text, Number least, const char* problem) {
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || number < least)
        throw std::runtime_error(Format("'{0}' {1}", text, problem));
    return number;
}

// The mode belongs to the map: the one that was asked for, or else the first.
std::string MapOf(const std::string& mode, const std::string& wanted) {
    std::string modes;
    for (const auto& [id, map] : DataManager::Maps) {
        const std::string name(EnumName(map.ModeType));
        if (Lower(name) == Lower(mode) && (wanted.empty() || Lower(wanted) == Lower(map.MapName)))
            return map.MapName;
        if (modes.find("'" + name + "'") == modes.npos) modes += Format(" '{0}'", name);
    }
    if (!wanted.empty())
        throw std::runtime_error(Format("The map '{0}' isn't for the mode '{1}'", wanted, mode));
    throw std::runtime_error(Format("There is no map for the mode '{0}', but for{1}", mode, modes));
}

}  // namespace

MatchChoice MatchChoice::TakeFrom(std::vector<std::string>& arguments) {
    MatchChoice choice;
    std::string map, mode;
    while (!arguments.empty()) {
        const std::string option = arguments[0];
        size_t used = 2;
        const std::string value = arguments.size() > 1 ? arguments[1] : "";
        if (option == "--autoplay")
            choice.Autoplay = true, used = 1;
        else if (value.empty())
            break;
        else if (option == "--map")
            map = value;
        else if (option == "--mode")
            mode = value;
        else if (option == "--hero")
            choice.Hero = value;
        else if (option == "--seed")
            choice.Seed = NumberFrom<uint64_t>(value, 0, "is no seed; use a number");
        else if (option == "--host")
            choice.HostPort = NumberFrom<uint16_t>(value, 1, "is no port; use a number from 1 to 65535");
        else if (option == "--join")
            choice.Join = value;
        else
            break;
        arguments.erase(arguments.begin(), arguments.begin() + ptrdiff_t(used));
    }
    if (choice.HostPort && !choice.Join.empty())
        throw std::runtime_error("--host and --join don't go together: a match has one host");
    if (!mode.empty()) map = MapOf(mode, map);
    if (!map.empty()) choice.Map = map;
    return choice;
}

}  // namespace Orvanta

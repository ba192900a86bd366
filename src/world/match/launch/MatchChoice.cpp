#include <charconv>
#include <functional>
#include <map>

#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/OfficialMaps.h"
#include "data/maps/SoloMapData.h"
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

// Returns the wanted map if it has this mode; without a wanted map, the first one with the mode.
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

// Sets the mode and the match type for which the tables offer the map. Some maps are for solo runs.
void SetMatch(NetworkRoomInfo& room) {
    for (const auto& [id, map] : DataManager::Maps)
        if (room.MapName == map.MapName) room.Mode = map.ModeType;
    const auto playAlone = [&room](const auto& maps, MatchType type) {
        for (const auto& [docId, map] : maps) {
            if (room.MapName != map.MapName) continue;
            room.MapDocId = docId;
            room.MatchType = type;
            room.MatchTimeLimit = map.TimeLimit;
            room.Mode = ModeType::TimeAttack;
        }
    };
    playAlone(DataManager::Stages, MatchType::Stage);
    playAlone(DataManager::DailyPuzzles, MatchType::TimeAttack);  // costs no life, and is possible on any day
    playAlone(DataManager::ChallengeMaps, MatchType::TimeAttack);
}

}  // namespace

MatchChoice MatchChoice::TakeOptions(std::vector<std::string>& arguments) {
    MatchChoice choice;
    std::string map, mode;
    const std::map<std::string_view, std::function<void(const std::string&)>> options{
        {"--map", [&](const auto& value) { map = value; }},
        {"--mode", [&](const auto& value) { mode = value; }},
        {"--hero", [&](const auto& value) { choice.Hero = value; }},
        {"--seed",
            [&](const auto& value) {
                choice.Seed = NumberFrom<uint64_t>(value, 0, "is no seed; use a number");
            }},
        {"--host",
            [&](const auto& value) {
                choice.HostPort = NumberFrom<uint16_t>(value, 1, "is no port; use a number from 1 to 65535");
            }},
        {"--join", [&](const auto& value) { choice.Join = value; }},
    };
    while (!arguments.empty()) {
        const bool isAutoplay = arguments[0] == "--autoplay";
        const auto option = options.find(arguments[0]);
        if (!isAutoplay && (option == options.end() || arguments.size() < 2)) break;
        if (isAutoplay)
            choice.Autoplay = true;
        else
            option->second(arguments[1]);
        arguments.erase(arguments.begin(), arguments.begin() + (isAutoplay ? 1 : 2));
    }
    if (choice.HostPort && !choice.Join.empty())
        throw std::runtime_error("--host and --join don't go together: a match has one host");
    if (!mode.empty()) map = MapOf(mode, map);
    if (!map.empty()) choice.Map = map;
    return choice;
}

// Also finds official maps that the tables don't offer yet.
NetworkRoomInfo AllowedMove(const std::string& map) {
    std::string names;
    for (const std::string& name : OfficialMaps()) {
        if (Lower(name) == Lower(map)) {
            NetworkRoomInfo room{
                .MapDocId = "Orvanta-" + name, .MapCreatorId = OfficialCreatorId, .MapName = name};
            SetMatch(room);
            return room;
        }
        names += Format(" '{0}'", name);
    }
    if (names.empty()) throw std::runtime_error("There are no maps; build the game first");
    throw std::runtime_error(Format("There is no map '{0}', but{1}", map, names));
}

const CharacterSkinData& RunnerNamed(const std::string& wanted) {
    const auto isWanted = [&wanted](const std::string& nameKey) {
        return Lower(LocalizationManager::Storage[nameKey].EN_US) == Lower(wanted);
    };
    std::string names;
    for (const HeroData& hero : DataManager::AllHeroes()) {
        if (isWanted(hero.FullNameKey)) return DataManager::SkinData[hero.DefaultSkin];
        names += Format(" '{0}'", LocalizationManager::Storage[hero.FullNameKey].EN_US);
    }
    for (const auto& [id, skin] : DataManager::SkinData)
        if (isWanted(skin.NameKey)) return skin;
    throw std::runtime_error(Format("There is no hero '{0}', but{1}", wanted, names));
}

}  // namespace Orvanta

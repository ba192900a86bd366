#include <charconv>
#include <functional>
#include <map>
#include <set>

#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/OfficialMaps.h"
#include "data/maps/SoloMapData.h"
#include "data/maps/ThemeData.h"
#include "foundations/Lists.h"
#include "match/launch/PlayMatch.h"

namespace Orvanta {

namespace {

// Returns the number in `text`. Throws an error if `text` isn't a number, or if the number is less than
// `minimum`. The message of the error consists of `text` and `problem`.
template <class Number>
Number ParseNumberOption(std::string_view text, Number minimum, const char* problem) {
    Number number{};
    const char* textEnd = text.data() + text.size();
    const auto [parsedEnd, error] = std::from_chars(text.data(), textEnd, number);
    if (error != std::errc() || parsedEnd != textEnd || number < minimum)
        throw std::runtime_error(Format("'{0}' {1}", text, problem));
    return number;
}

// Returns the names for an error message: "'Harbour' 'Canyon'".
std::string QuotedList(const auto& names) {
    std::vector<std::string> quotedNames;
    for (const std::string& name : names) quotedNames.push_back(Format("'{0}'", name));
    return Join(quotedNames, " ");
}

// Returns the wanted map if it has this mode. If `wantedMap` is empty, returns the first map with the mode.
// Throws if there is no such map.
std::string FindMapForMode(const std::string& mode, const std::string& wantedMap) {
    const auto hasMode = [&mode](const auto& map) { return Lower(EnumName(map.ModeType)) == Lower(mode); };
    for (const auto& [id, map] : DataManager::Maps) {
        const bool isWanted = wantedMap.empty() || Lower(wantedMap) == Lower(map.MapName);
        if (isWanted && hasMode(map)) return map.MapName;
    }
    if (!wantedMap.empty())
        throw std::runtime_error(Format("There is no map '{0}' for the mode '{1}'", wantedMap, mode));
    std::vector<std::string> modesWithMaps;
    for (const auto& [id, map] : DataManager::Maps) modesWithMaps.emplace_back(EnumName(map.ModeType));
    throw std::runtime_error(
        Format("There is no map for the mode '{0}', but for {1}", mode, QuotedList(Distinct(modesWithMaps))));
}

// Gives the room the mode of its map. If the map is in a table of solo maps, the match becomes a solo run
// against the clock.
void SetModeAndMatchType(NetworkRoomInfo& room) {
    for (const auto& [id, map] : DataManager::Maps)
        if (room.MapName == map.MapName) room.Mode = map.ModeType;
    const auto makeSoloRunIfIn = [&room](const auto& soloMaps, MatchType type) {
        for (const auto& [docId, map] : soloMaps) {
            if (room.MapName != map.MapName) continue;
            room.MapDocId = docId;
            room.MatchType = type;
            room.MatchTimeLimit = map.TimeLimit;
            room.Mode = ModeType::TimeAttack;
        }
    };
    makeSoloRunIfIn(DataManager::Stages, MatchType::Stage);
    // Daily puzzles and endless runs (on ChallengeMaps) cost the account lives. A player who has chosen a map
    // by its name shouldn't lose any, so these maps get the match type TimeAttack.
    makeSoloRunIfIn(DataManager::DailyPuzzles, MatchType::TimeAttack);
    makeSoloRunIfIn(DataManager::ChallengeMaps, MatchType::TimeAttack);
}

}  // namespace

// Reads the options at the beginning of `arguments`. Stops at the first argument that isn't an option for a
// match, or at an option without a value. The caller reports the remaining arguments as an error.
MatchChoice MatchChoice::TakeOptions(std::vector<std::string>& arguments) {
    MatchChoice choice;
    std::string map, mode;
    const std::map<std::string_view, std::function<void(const std::string&)>> options{
        {"--map", [&](const auto& value) { map = value; }},
        {"--mode", [&](const auto& value) { mode = value; }},
        {"--hero", [&](const auto& value) { choice.Hero = value; }},
        {"--seed",
            [&](const auto& value) {
                choice.Seed = ParseNumberOption<uint64_t>(value, 0, "is no seed; use a number");
            }},
        {"--host",
            [&](const auto& value) {
                choice.HostPort =
                    ParseNumberOption<uint16_t>(value, 1, "is no port; use a number from 1 to 65535");
            }},
        {"--join", [&](const auto& value) { choice.Join = value; }},
    };
    while (!arguments.empty()) {
        if (arguments[0] == "--autoplay") {
            choice.Autoplay = true;
            arguments.erase(arguments.begin());
            continue;
        }
        const auto option = options.find(arguments[0]);
        const bool isOptionWithValue = option != options.end() && arguments.size() >= 2;
        if (!isOptionWithValue) break;
        const auto& setValue = option->second;
        setValue(arguments[1]);
        arguments.erase(arguments.begin(), arguments.begin() + 2);  // the option and its value
    }
    if (choice.HostPort && !choice.Join.empty())
        throw std::runtime_error("--host and --join don't go together: a match has one host");
    if (!mode.empty()) map = FindMapForMode(mode, map);
    if (!map.empty()) choice.Map = map;
    return choice;
}

NetworkRoomInfo RoomForMap(const std::string& map) {
    // Search the files of the maps, because DataManager::Maps may not list all official maps yet.
    const std::set<std::string> officialMaps = OfficialMaps();
    for (const std::string& name : officialMaps) {
        if (Lower(name) != Lower(map)) continue;
        NetworkRoomInfo room{
            .MapDocId = OfficialMapDocId(name), .MapCreatorId = OfficialCreatorId, .MapName = name};
        SetModeAndMatchType(room);
        return room;
    }
    if (officialMaps.empty()) throw std::runtime_error("There are no maps; build the game first");
    throw std::runtime_error(Format("There is no map '{0}', but {1}", map, QuotedList(officialMaps)));
}

const CharacterSkinData& FindSkin(const std::string& heroOrSkinName) {
    const auto englishName = [](const std::string& key) { return LocalizationManager::Storage[key].EN_US; };
    std::vector<std::string> validNames;
    for (const HeroData& hero : DataManager::AllHeroes()) {
        const std::string name = englishName(hero.FullNameKey);
        if (Lower(name) == Lower(heroOrSkinName)) return DataManager::SkinData[hero.DefaultSkin];
        validNames.push_back(name);
    }
    for (const auto& [id, skin] : DataManager::SkinData) {
        const std::string name = englishName(skin.NameKey);
        if (Lower(name) == Lower(heroOrSkinName)) return skin;
        validNames.push_back(name);
    }
    throw std::runtime_error(
        Format("There is no hero '{0}', but {1}", heroOrSkinName, QuotedList(validNames)));
}

}  // namespace Orvanta

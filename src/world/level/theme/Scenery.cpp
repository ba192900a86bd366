#include "level/theme/Scenery.h"

#include <algorithm>
#include <stdexcept>

#include "animation/AnimatorKey.h"
#include "core/Text.h"
#include "level/format/UserLevelData.h"
#include "level/theme/UserThemeData.h"
#include "objects/GameObject.h"
#include "show/Visual.h"

namespace Orvanta {

namespace {

const std::string& NameOf(const std::string& landmark) {
    return landmark;  // a landmark consists of its name only
}
template <class Choice>
const std::string& NameOf(const Choice& choice) {
    return choice.Name;
}

std::vector<std::string> WordsOf(std::string_view wishes) {
    std::vector<std::string> words = Split(wishes, " ");
    std::erase(words, "");
    return words;
}

// Returns the choice whose name is in `wishes`. If there is none, the map's id determines the choice: each
// choice is hashed together with the id, and the one with the highest hash wins. So most maps keep their
// choice when a theme gets a new one.
template <class Choice>
Choice Pick(
    const std::vector<Choice>& choices, const std::vector<std::string>& wishes, std::string_view mapId) {
    if (choices.empty()) return {};
    for (const Choice& choice : choices)
        if (std::ranges::find(wishes, NameOf(choice)) != wishes.end()) return choice;

    const auto hashWithMap = [mapId](const Choice& choice) {
        uint32_t hash = uint32_t(AnimatorKey(NameOf(choice) + std::string(mapId)).Hash);
        hash = (hash ^ hash >> 16) * 0x85ebca6bu;  // similar names get very different hashes
        return (hash ^ hash >> 13) * 0xc2b2ae35u;
    };
    return *std::ranges::max_element(choices, {}, hashWithMap);
}

}  // namespace

Scenery Scenery::Choose(const UserThemeData& theme, std::string_view wishes, std::string_view mapId) {
    const std::vector<std::string> words = WordsOf(wishes);
    return {.Landmark = Pick(theme.Landmarks, words, mapId),
        .Hour = Pick(theme.Hours, words, mapId),
        .Hills = Pick(theme.Hills, words, mapId)};
}

// The scenery depends on the map's DocId. A copied map keeps the DocId of the original, so it also keeps the
// scenery that its picture shows.
Scenery Scenery::Of(const UserLevelData& map, const UserThemeData& theme) {
    const std::string& mapId = map.DocId.empty() ? map.Name : map.DocId;
    const std::string& wishes = map.Behind;
    return Choose(theme, wishes, mapId);
}

void Scenery::RequireValidWishes(const UserThemeData& theme, std::string_view wishes) {
    std::vector<std::string> validWords;
    for (const std::string& landmark : theme.Landmarks) validWords.push_back(landmark);
    for (const HourOfDay& hour : theme.Hours) validWords.push_back(hour.Name);
    for (const HillKind& hills : theme.Hills) validWords.push_back(hills.Name);
    for (const std::string& word : WordsOf(wishes))
        if (std::ranges::find(validWords, word) == validWords.end())
            throw std::runtime_error(Format(
                "there is no '{0}' behind maps of this theme, only: {1}", word, Join(validWords, ", ")));
}

void Scenery::ShowIn(GameObject& background) const {
    Visual* landscape = background.Get<Visual>();
    if (!landscape) return;
    for (const auto& [name, color] : Hour.Colors) landscape->Set(name, color);
    landscape->Set("hills", Hills.Height);
    if (Landmark.empty()) return;
    Visual& landmark = GameObject::Create("Landmark", &background).Add<Visual>();
    landmark.SetAsset(Landmark);
    landmark.SetBounds({{}, landscape->WorldBounds().Size});
}

}  // namespace Orvanta

#include "rules/Names.h"

#include <algorithm>
#include <utility>

#include "core/Text.h"
#include "store/Database.h"

// The table `name` contains every suffix of each name: "kim", "im" and "m". So a search for the beginning of
// a suffix finds any part of a name.
//
// SQLite's full-text search isn't sufficient. It finds either only whole words, or only parts of at least
// three characters, and most Korean words are shorter.

namespace Orvanta::Backend {

// The values of the column `within`: a suffix is either the whole name, or begins within the name.
constexpr int WholeName = 0, WithinName = 1;

// Calls `work` for each suffix by which the name can be found. In a player's tag, "Kim#0001", suffixes begin
// only before the '#', so players aren't found by the number alone.
template <class Work>
static void ForEachSuffix(NameKind kind, std::string_view name, const Work& work) {
    const auto beginsLetter = [](char byte) { return (byte & 0xc0) != 0x80; };  // in UTF-8
    const std::string text = Lower(name);
    const size_t end = kind == NameKind::Player ? std::min(text.find('#'), text.size()) : text.size();
    for (size_t i = 0; i < end; ++i)
        if (beginsLetter(text[i])) work(i == 0 ? WholeName : WithinName, std::string_view(text).substr(i));
}

void IndexName(Database& store, NameKind kind, std::string_view id, std::string_view name) {
    ForEachSuffix(kind, name, [&](int within, std::string_view suffix) {
        store.Run("INSERT OR IGNORE INTO name VALUES (?, ?, ?, ?)", int(kind), within, suffix, id);
    });
}

void RemoveIndexedName(Database& store, NameKind kind, std::string_view id, std::string_view name) {
    ForEachSuffix(kind, name, [&](int within, std::string_view suffix) {
        store.Run("DELETE FROM name WHERE kind = ? AND within = ? AND part = ? AND id = ?", int(kind), within,
            suffix, id);
    });
}

std::vector<std::string> FindByName(
    Database& store, NameKind kind, std::string_view part, size_t maxResults) {
    // Finds all suffixes that begin with ?3. In alphabetical order, these are between ?3 itself and ?3
    // followed by the last Unicode character.
    constexpr std::string_view sql = R"(
        SELECT id FROM name WHERE kind = ?1 AND within = ?2 AND part >= ?3 AND part < ?3 || char(0x10ffff)
        ORDER BY part LIMIT ?4)";
    std::vector<std::string> ids;
    for (const int within : {WholeName, WithinName})
        for (auto row = store.Run(sql, int(kind), within, Lower(part), int64_t(maxResults));
             row && ids.size() < maxResults; row.Next()) {
            const std::string id = row.Text(0);
            // A name can contain the part several times.
            const bool isListed = std::ranges::count(ids, id) > 0;
            if (!isListed) ids.push_back(id);
        }
    return ids;
}

// Returns whether the character is invisible or changes the direction of text. The zero width joiner and the
// variation selectors are allowed, because emojis need them.
static bool IsHidden(std::string_view character) {
    // The first and the last character of each range. They are compared as UTF-8, which has the same order as
    // the code points.
    constexpr std::pair<std::string_view, std::string_view> hidden[] = {{"\xC2\x80", "\xC2\x9F"},
        {"\u00AD", "\u00AD"}, {"\u034F", "\u034F"}, {"\u061C", "\u061C"}, {"\u115F", "\u1160"},
        {"\u180E", "\u180E"}, {"\u200B", "\u200C"}, {"\u200E", "\u200F"}, {"\u2028", "\u202E"},
        {"\u2060", "\u206F"}, {"\u3164", "\u3164"}, {"\uFEFF", "\uFEFF"}, {"\uFFA0", "\uFFA0"},
        {"\uFFF9", "\uFFFB"}};
    return std::ranges::any_of(hidden,
        [character](const auto& range) { return range.first <= character && character <= range.second; });
}

bool HasHiddenCharacters(std::string_view text) {
    while (!text.empty()) {
        const std::string_view character = FirstCharacters(text, 1);
        if (IsHidden(character)) return true;
        text.remove_prefix(character.size());
    }
    return false;
}

}  // namespace Orvanta::Backend

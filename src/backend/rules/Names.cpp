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
    // The column `part` has the suffixes of all names. A name contains the text ?3 if one of its suffixes
    // begins with ?3. In alphabetical order, such suffixes are between ?3 itself and ?3 followed by the last
    // Unicode character.
    constexpr std::string_view sql = R"(
        SELECT id FROM name WHERE kind = ?1 AND within = ?2 AND part >= ?3 AND part < ?3 || char(0x10ffff)
        ORDER BY part LIMIT ?4)";
    std::vector<std::string> ids;
    for (const int within : {WholeName, WithinName})
        for (auto row = store.Run(sql, int(kind), within, Lower(part), int64_t(maxResults));
             row && ids.size() < maxResults; row.Next()) {
            const std::string id = row.Text(0);
            // A name that contains the part several times is also found several times.
            const bool isListed = std::ranges::count(ids, id) > 0;
            if (!isListed) ids.push_back(id);
        }
    return ids;
}

// Returns whether the character is invisible or changes the direction of text. The zero width joiner and the
// variation selectors are allowed, because emojis need them.
static bool IsHidden(std::string_view character) {
    // The first and the last character of each range. Characters can be compared as UTF-8, because its bytes
    // have the same order as the code points.
    constexpr std::pair<std::string_view, std::string_view> hidden[] = {
        {"\u0080", "\u009F"},  // control characters
        {"\u00AD", "\u00AD"},  // soft hyphen
        {"\u034F", "\u034F"},  // combining grapheme joiner
        {"\u061C", "\u061C"},  // Arabic direction mark
        {"\u115F", "\u1160"},  // Korean fillers
        {"\u180E", "\u180E"},  // Mongolian vowel separator
        {"\u200B", "\u200C"},  // zero width space and non-joiner
        {"\u200E", "\u200F"},  // direction marks
        {"\u2028", "\u202E"},  // line and paragraph separators, and changes of the direction
        {"\u2060", "\u206F"},  // word joiner, invisible operators and more changes of the direction
        {"\u3164", "\u3164"},  // Korean filler
        {"\uFEFF", "\uFEFF"},  // byte order mark
        {"\uFFA0", "\uFFA0"},  // Korean filler
        {"\uFFF9", "\uFFFB"},  // annotation marks
    };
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

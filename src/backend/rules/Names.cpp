#include "rules/Names.h"

#include <algorithm>
#include <utility>

#include "core/Text.h"
#include "store/Database.h"

// The table `name` has each name once for each of its letters, from that letter to the end, so that a search
// finds any part. SQLite's full-text search finds only whole words, or nothing shorter than three characters,
// and most Korean words are shorter.

namespace Orvanta::Backend {

template <class Work>
static void ForEachSuffix(NameKind kind, std::string_view name, const Work& work) {
    const auto beginsLetter = [](char byte) { return (byte & 0xc0) != 0x80; };
    const std::string text = Lower(name);
    const size_t end = kind == NameKind::Player ? std::min(text.find('#'), text.size()) : text.size();
    for (size_t i = 0; i < end; ++i)
        if (beginsLetter(text[i])) work(int(i > 0), std::string_view(text).substr(i));
}

void IndexName(Database& store, NameKind kind, std::string_view id, std::string_view name) {
    ForEachSuffix(kind, name, [&](int isWithin, std::string_view part) {
        store.Run("INSERT OR IGNORE INTO name VALUES (?, ?, ?, ?)", int(kind), isWithin, part, id);
    });
}

void RemoveIndexedName(Database& store, NameKind kind, std::string_view id, std::string_view name) {
    ForEachSuffix(kind, name, [&](int isWithin, std::string_view part) {
        store.Run("DELETE FROM name WHERE kind = ? AND within = ? AND part = ? AND id = ?", int(kind),
            isWithin, part, id);
    });
}

std::vector<std::string> FindByName(
    Database& store, NameKind kind, std::string_view part, size_t maxResults) {
    constexpr std::string_view sql = R"(
        SELECT id FROM name WHERE kind = ?1 AND within = ?2 AND part >= ?3 AND part < ?3 || char(0x10ffff)
        ORDER BY part LIMIT ?4)";
    std::vector<std::string> found;
    for (const int isWithin : {0, 1})
        for (auto row = store.Run(sql, int(kind), isWithin, Lower(part), int64_t(maxResults));
             row && found.size() < maxResults; row.Next())
            if (std::string id = row.Text(0); !std::ranges::count(found, id)) found.push_back(std::move(id));
    return found;
}

// The zero width joiner and the variation selectors are allowed, because emojis need them. Comparing
// characters in UTF-8 gives the same order as comparing their code points.
static bool IsHidden(std::string_view letter) {
    constexpr std::pair<std::string_view, std::string_view> hidden[] = {{"\xC2\x80", "\xC2\x9F"},
        {"\u00AD", "\u00AD"}, {"\u034F", "\u034F"}, {"\u061C", "\u061C"}, {"\u115F", "\u1160"},
        {"\u180E", "\u180E"}, {"\u200B", "\u200C"}, {"\u200E", "\u200F"}, {"\u2028", "\u202E"},
        {"\u2060", "\u206F"}, {"\u3164", "\u3164"}, {"\uFEFF", "\uFEFF"}, {"\uFFA0", "\uFFA0"},
        {"\uFFF9", "\uFFFB"}};
    return std::ranges::any_of(
        hidden, [letter](const auto& range) { return range.first <= letter && letter <= range.second; });
}

bool HasHiddenCharacters(std::string_view text) {
    while (!text.empty()) {
        const std::string_view letter = FirstCharacters(text, 1);
        if (IsHidden(letter)) return true;
        text.remove_prefix(letter.size());
    }
    return false;
}

}  // namespace Orvanta::Backend

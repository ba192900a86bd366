/*
 * Cuts each name into lower-case parts, one from each letter to the end, so that a search inside a
 * name becomes a range over the beginnings of parts. Remembering and forgetting cut alike, so a
 * name must be forgotten with the same kind, id and text, or its rows stay behind.
 */
#include "rules/Names.h"

#include <algorithm>

#include "core/Text.h"
#include "store/Database.h"

// A table has each name from each of its letters on. SQLite's own search knows whole words only, or nothing shorter than three
// letters, which most Korean words are.

namespace Orvanta::Backend {

template <class Work>
static void ForEachPart(Named kind, std::string_view name, const Work& work) {
    // In UTF-8 the bytes 10xxxxxx continue a letter, so no part begins in the middle of one.
    const auto beginsLetter = [](char byte) { return (byte & 0xc0) != 0x80; };
    const std::string text = Lower(name);
    // No part begins in the tag, but parts run on through it: Kim#0001 gives kim#0001, im#0001 and
    // m#0001.
    const size_t end = kind == Named::Player ? std::min(text.find('#'), text.size()) : text.size();
    for (size_t i = 0; i < end; ++i)
        if (beginsLetter(text[i])) work(int(i > 0), std::string_view(text).substr(i));
}

void RememberName(Database& store, Named kind, std::string_view id, std::string_view name) {
    ForEachPart(kind, name, [&](int isWithin, std::string_view part) {
        store.Run("INSERT OR IGNORE INTO name VALUES (?, ?, ?, ?)", int(kind), isWithin, part, id);
    });
}

void ForgetName(Database& store, Named kind, std::string_view id, std::string_view name) {
    ForEachPart(kind, name, [&](int isWithin, std::string_view part) {
        store.Run("DELETE FROM name WHERE kind = ? AND within = ? AND part = ? AND id = ?", int(kind),
            isWithin, part, id);
    });
}

std::vector<std::string> FindByName(Database& store, Named kind, std::string_view part, size_t most) {
    constexpr std::string_view sql = R"(
        SELECT id FROM name WHERE kind = ?1 AND within = ?2 AND part >= ?3 AND part < ?3 || char(0x10ffff)
        ORDER BY part LIMIT ?4)";
    std::vector<std::string> found;
    // Names that begin with the part come before those that have it further on. For "an", banana
    // matches twice, as anana and ana, but its id is kept once.
    for (const int isWithin : {0, 1})
        for (auto row = store.Run(sql, int(kind), isWithin, Lower(part), int64_t(most));
             row && found.size() < most; row.Next())
            if (std::string id = row.Text(0); !std::ranges::count(found, id)) found.push_back(std::move(id));
    return found;
}

}  // namespace Orvanta::Backend

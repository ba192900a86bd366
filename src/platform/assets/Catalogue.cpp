/*
 * Converts a catalogue to JSON text and back, and decides which paths a catalogue may contain.
 * FromText checks the path, checksum and size of each entry, and a single bad entry rejects the
 * whole text. ToText writes the entries without these checks, so a catalogue filled by other code
 * can produce text that FromText refuses.
 */
#include "assets/Catalogue.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "core/Checksum.h"
#include "core/Files.h"
#include "core/Json.h"
#include "core/Text.h"

namespace Orvanta {

namespace {

struct FileKind {
    std::string_view Folder, Extension;
};

// Folder and extension must match within the same entry: "sounds/a.ogg" is accepted, but
// "tables/a.ogg" isn't, although both parts occur in the list.
constexpr FileKind downloadableKinds[] = {{"tables/", ".tsv"}, {"templates/", ".template.json"},
    {"tutorials/", ".template.json"}, {"scenes/", ".scene.json"}, {"themes/", ".theme.json"},
    {"official-maps/", ".lm"}, {"official-maps/", ".lmmeta"}, {"official-maps/", ".png"},
    {"maps/runs/", ".txt"}, {"pictures/", ".svg"}, {"pictures/", ".png"}, {"pictures/", ".jpg"},
    {"sounds/", ".sound.json"}, {"sounds/", ".ogg"}, {"sounds/", ".wav"}, {"music/", ".sound.json"},
    {"music/", ".ogg"}, {"music/", ".wav"}, {"fonts/", ".ttf"}, {"fonts/", ".otf"}};

// No server may replace these tables, because they say where content comes from and how much of it the game
// accepts.
constexpr std::string_view protectedTables[] = {"tables/StageInfo.tsv", "tables/FetchedContentConsts.tsv"};

// Uses PathBelow only for its exception, and discards the path that it returns.
bool StaysInFolder(std::string_view path) {
    try {
        PathBelow("", path);
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

bool IsChecksum(std::string_view text) {
    // Upper-case digits fail, so a checksum has only one accepted spelling.
    return text.size() == 64 && text.find_first_not_of("0123456789abcdef") == text.npos;
}

}  // namespace

bool IsDownloadAllowed(std::string_view path) {
    const auto isOfKind = [path](const FileKind& kind) {
        return path.starts_with(kind.Folder) && path.ends_with(kind.Extension);
    };
    // The prefix and suffix alone would also match "tables/../../x.tsv", hence the final test of
    // the whole path.
    return std::ranges::any_of(downloadableKinds, isOfKind) &&
           std::ranges::count(protectedTables, path) == 0 && StaysInFolder(path);
}

std::string HexOfSha256(std::string_view content) {
    return HexOf(Sha256(content));
}

size_t Catalogue::Bytes() const {
    size_t bytes = 0;
    for (const auto& [path, file] : Files) bytes += file.Size;
    return bytes;
}

std::string Catalogue::ToText() const {
    Json files = Json::array();
    for (const auto& [path, file] : Files)
        files.push_back({{"path", path}, {"size", file.Size}, {"sha256", file.Checksum}});
    constexpr int indent = 1;
    return WriteJson({{"files", std::move(files)}}, indent);
}

Catalogue Catalogue::FromText(std::string_view text) {
    constexpr int64_t maxFileSize = 1 << 30;  // in bytes; a larger number can only be an error
    Catalogue catalogue;
    const Json document = ParseJson(text, "the catalogue");
    const Json& files = Member(document, "files");
    if (!files.is_array()) throw std::runtime_error("the catalogue has no list of files");
    for (const Json& entry : files) {
        const std::string path = Read(entry, "path", ""), checksum = Read(entry, "sha256", "");
        constexpr int64_t missing = -1;
        // An entry without a size gets -1, which fails the range check below. A size of 0 is
        // valid, so an empty file can be listed.
        const int64_t size = Read(entry, "size", missing);
        const bool isSizeValid = size >= 0 && size <= maxFileSize;
        if (!IsDownloadAllowed(path) || !IsChecksum(checksum) || !isSizeValid)
            throw std::runtime_error(
                Format("the path, size or checksum of the file '{0}' in the catalogue is invalid", path));
        // If a path is listed twice, the later entry replaces the earlier one, and Bytes counts
        // the file once.
        catalogue.Files[path] = {.Size = size_t(size), .Checksum = checksum};
    }
    return catalogue;
}

}  // namespace Orvanta

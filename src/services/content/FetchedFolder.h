#pragma once

#include <string>
#include <string_view>

#include "assets/Catalogue.h"

namespace Orvanta {

// The files of a catalogue on this device. They come together aside, and have their place only when all are there: whatever
// happens meanwhile, a game never finds a mixture or half a file. What is here already, for another catalogue or as the game's own,
// isn't fetched again. Several games of a player may fetch the same at once.
class FetchedFolder {
public:
    explicit FetchedFolder(Catalogue catalogue);

    const std::string& Path() const { return _path; }
    bool IsComplete() const;  // and each file as it should be
    void Complete();

    bool Has(const std::string& path) const;  // takes it from elsewhere on this device, if it can
    void Keep(const std::string& path, std::string_view content);  // throws if it's another one

    // What had come of one when the line broke, or when the player left.
    std::string PartialFile(const std::string& path) const;
    void KeepPartialFile(
        const std::string& path, std::string_view content) const;  // all that has come so far
    void DeletePartialFile(const std::string& path) const;

    // Those that nobody has used for long, or that are too much altogether.
    void DeleteOthers() const;

private:
    std::string PlaceOfBegun(const std::string& path) const;

    const Catalogue _catalogue;
    std::string _path, _aside;
};

}  // namespace Orvanta

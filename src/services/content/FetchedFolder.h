#pragma once

#include <string>
#include <string_view>

#include "assets/Catalogue.h"

namespace Orvanta {

// The folder with the files of a server's catalogue. The files are first collected in a temporary folder,
// which gets its final name when it is complete. So the game never uses incomplete files or a mixture of
// versions. Several running copies of the game can download the same catalogue.
class FetchedFolder {
public:
    explicit FetchedFolder(Catalogue catalogue);

    const std::string& Path() const { return _path; }
    bool IsComplete() const;  // also compares the checksums
    // Gives the temporary folder its final name. Call this when the folder has all files.
    void MarkComplete();

    // Copies the file from the game's own content or from an earlier download, if the same file is there.
    // Returns false if the file must be downloaded.
    bool ReuseLocalFile(const std::string& path) const;
    void Store(const std::string& path, std::string_view content);  // throws if the checksum is wrong

    // Returns the part of a file that had been received when its download was interrupted.
    std::string ReadPartialFile(const std::string& path) const;
    // `content` is all that has been received of a file so far. Appends the part that isn't stored yet.
    void UpdatePartialFile(const std::string& path, std::string_view content) const;
    void DeletePartialFile(const std::string& path) const;

    // Deletes the folders of catalogues that haven't been used for a long time. If the folders together take
    // up too much space, also deletes those whose last use is longest ago. Keeps `newFolder`, and the folder
    // that the game still uses while `newFolder` is incomplete. Also stores the current time as the last use
    // of `newFolder`.
    static void DeleteOldDownloadsExcept(const std::string& newFolder, const std::string& folderInUse = {});

private:
    std::string PathOfPartialFile(const std::string& path) const;

    const Catalogue _catalogue;
    std::string _path, _temporaryPath;
};

}  // namespace Orvanta

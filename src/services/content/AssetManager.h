#pragma once

#include <functional>
#include <string>

#include "assets/Catalogue.h"
#include "content/ContentFetcher.h"
#include "foundations/Singleton.h"

namespace Orvanta {

class FetchedFolder;

// Lets the game use the content of the server on which the player plays: tables with their texts, templates,
// maps, pictures, sounds. Downloads the files that are missing on this device. New content takes effect when
// it is complete and valid. Until then, and after an error, the game uses its current content.
class AssetManager final : public Singleton<AssetManager> {
public:
    // Called during a download, also for files that are already on this device. `fileIndex` is the index of
    // the current file, plus the fraction of this file that has been received. `ratio` is fileIndex /
    // fileCount.
    using Progress = std::function<void(float fileIndex, float fileCount, float ratio)>;

    // Downloads the server's content and uses it. UseStoredContent can later find this content by
    // `serverName`. Throws UnusableContent if the content can't be used, and other errors if the connection
    // fails.
    Task<> UseServerContent(std::string serverName, ContentFetcher server, Progress progress = {});
    // Uses the content that was last downloaded from this server. Returns false if there is none, or if its
    // files are damaged.
    bool UseStoredContent(const std::string& serverName);
    void UseOwnContent();
    // Returns whether the server has changed its content since UseServerContent. Returns false if the server
    // can't be reached, or if the current content wasn't loaded with UseServerContent.
    Task<bool> HasChanged() const;

private:
    static Task<Catalogue> FetchCatalogue(ContentFetcher server);
    static Task<> FetchFile(std::shared_ptr<FetchedFolder> folder, ContentFetcher server, std::string path,
        Catalogue::File expected, std::function<void(float fraction)> onProgress);
    static Task<> DownloadMissingFiles(
        std::shared_ptr<FetchedFolder> folder, ContentFetcher server, Catalogue catalogue, Progress progress);
    void UseFolder(const std::string& folder);

    std::string _currentFolder;  // the folder of the current content; empty for the game's own
    ContentFetcher _server;      // the server of the current content; null unless UseServerContent has set it
};

// Thrown if a server's content can't be used. The message is for the log. TextKey is the localization key of
// a text that tells the player what to do.
struct UnusableContent final : std::runtime_error {
    UnusableContent(std::string_view textKey, const std::string& message);
    std::string TextKey;
};

}  // namespace Orvanta

#pragma once

#include <functional>
#include <string>

#include "assets/Catalogue.h"
#include "content/ContentFetcher.h"
#include "foundations/Singleton.h"

namespace Orvanta {

class FetchedFolder;

// The way to play somewhere by the content that holds there: tables with their texts, templates, maps, pictures, sounds. New
// content is used when all of it is on this device and right; until then, and if it never is, everything stays as it was.
class AssetManager final : public Singleton<AssetManager> {
public:
    // How many files there are, which one comes next, and what part of them it is. Told of those that are here already, too.
    using Progress = std::function<void(float inProgress, float total, float ratio)>;

    // Fetches what is new at this server. Throws UnusableContent, or what broke the line.
    Task<> PlayBy(std::string name, ContentFetcher server, Progress progress = {});
    // What that server had the last time. False if there is nothing, or no longer.
    bool PlayByLast(const std::string& name);
    void PlayByOwn();
    // Whether that server has other content by now. False if it doesn't say so.
    Task<bool> HasChanged() const;

private:
    static Task<Catalogue> FetchCatalogue(ContentFetcher server);
    static Task<> FetchFile(std::shared_ptr<FetchedFolder> folder, ContentFetcher server, std::string path,
        Catalogue::File file, std::function<void(float share)> show);
    void Use(const std::string& folder);

    std::string _used;       // empty: its own
    ContentFetcher _server;  // from which that came
};

// The log has the file and the place. The text is for the player, and says what to do.
struct UnusableContent final : std::runtime_error {
    UnusableContent(std::string_view textKey, const std::string& why);
    std::string TextKey;
};

}  // namespace Orvanta

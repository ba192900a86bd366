/*
 * Checks that MapUtils and MapDownloadManager transfer map files between the local folder and a
 * map store or CDN only when needed, and that failures leave local files intact. The fixture plugs
 * a store that counts its transfers into MapStore, so a test can tell a skipped transfer from a
 * repeated one. With a CDN address set, remote paths become web addresses, and the requests that
 * the web server has recorded take the place of the counters. Tasks advance only while Outcome()
 * runs frames, which lets a test start several requests before the first can finish.
 */
#include "core/Checksum.h"
#include "level/storage/FolderMapStore.h"
#include "level/storage/MapDownloadManager.h"
#include "level/storage/MapUtils.h"
#include "support/WebServer.h"
#include "world/level/storage/MapFilesTest.h"

namespace Orvanta {
namespace {

// A map store that counts transfers, and can have a CDN.
class CountingStore final : public FolderMapStore {
public:
    CountingStore() : FolderMapStore(FreshFolder()) {}

    std::string CdnAddress() override { return Cdn; }
    Task<> Upload(std::string content, std::string address, CancelToken cancel) override {
        // Counts before passing the call on, so a transfer that fails is counted too.
        ++Uploads;
        return FolderMapStore::Upload(content, address, cancel);
    }
    Task<std::string> Download(std::string address, size_t maxBytes, CancelToken cancel) override {
        ++Downloads;
        return FolderMapStore::Download(address, maxBytes, cancel);
    }

    std::string Cdn;
    int Uploads = 0, Downloads = 0;
};

class MapTransfer : public MapFilesTest {
protected:
    MapTransfer() { MapStore.Plug(store); }

    CountingStore store;
    WebServer web;
    // The base constructor has already set the data folder when this is initialized. MapLocalPath
    // builds on that folder and creates the one of u1.
    const std::string local = MapUtils::MapLocalPath("u1", "Two Towers");
    const CancelToken never;
    static constexpr bool fromStore = false, fromCdn = true;
};

using Requests = std::vector<std::string>;

TEST_F(MapTransfer, TransfersOnlyChangedFiles) {
    const std::string remote = MapUtils::MapRemotePath("u1", "Two Towers", true).Address;
    EXPECT_EQ(remote, "gs://maps/uploads/u1/Two Towers");
    ReplaceFile(local + ".lm", "version 1");

    const Task<std::string> upload = MapUtils::UploadMap(local, remote, "lm");
    EXPECT_EQ(Outcome(upload), "done");
    EXPECT_EQ(upload.Result(), remote + ".lm");
    // Neither this upload nor the download after it transfers anything, because the local file and
    // the stored one have the same content. The counters therefore stay at 1 and 0.
    EXPECT_EQ(Outcome(MapUtils::UploadMap(local, remote, "lm")), "done");
    EXPECT_EQ(Outcome(MapUtils::DownloadMap(remote, local, "lm", never, fromStore)), "done");
    EXPECT_EQ(store.Uploads, 1);
    EXPECT_EQ(store.Downloads, 0);

    // Now the local content differs, so the download has to replace it with the stored version.
    ReplaceFile(local + ".lm", "a longer version 2");
    EXPECT_EQ(Outcome(MapUtils::DownloadMap(remote, local, "lm", never, fromStore)), "done");
    EXPECT_EQ(ReadFile(local + ".lm"), "version 1");
    const Task<std::string> loaded = MapUtils::LoadMap(remote, "lm", never, fromStore);
    EXPECT_EQ(Outcome(loaded), "done");
    EXPECT_EQ(loaded.Result(), "version 1");
}

TEST_F(MapTransfer, ChangesNothingIfItFails) {
    const std::string remote = MapUtils::MapRemotePath("u1", "Two Towers", false).Address;
    EXPECT_NE(Outcome(MapUtils::UploadMap(local, remote, "lm")), "done")
        << "expected an error, because there is no file";
    EXPECT_NE(Outcome(MapUtils::DeleteMap(remote, "lm")), "done")
        << "expected an error, because there is nothing to delete";
    EXPECT_NE(Outcome(MapUtils::DownloadMap(remote, local, "lm", never, fromStore)), "done");
    EXPECT_FALSE(FileExists(local + ".lm"));

    ReplaceFile(local + ".lm", "a map");
    EXPECT_EQ(Outcome(MapUtils::UploadMap(local, remote, "lm")), "done");
    EXPECT_EQ(Outcome(MapUtils::DeleteMap(remote, "lm")), "done");
    // The local file still exists at this point, so the error can only come from the missing
    // store.
    MapStore.Unplug();
    EXPECT_EQ(Outcome(MapUtils::UploadMap(local, remote, "lm")), "Firebase is not initialized");
}

TEST_F(MapTransfer, ReadsFromTheCdnIfThereIsOne) {
    store.Cdn = web.Address() + "/content/";
    const MapUtils::RemotePath remote = MapUtils::MapRemotePath("u1", "Two Towers", true);
    EXPECT_TRUE(remote.UseCdn);
    EXPECT_EQ(remote.Address, web.Address() + "/content/maps/uploads/u1/Two%20Towers");
    const auto download = [&] {
        return Outcome(MapUtils::DownloadMap(remote.Address, local, "png", never, fromCdn));
    };

    const std::string page = "/content/maps/uploads/u1/Two%20Towers.png";
    EXPECT_EQ(download(), "Failed to download map data");
    // Content-MD5 is present but empty, and the checksum stands in x-goog-hash.
    web.Put(page, {"a picture", "Content-MD5: \r\nx-goog-hash: " + Md5Base64("a picture") + "\r\n"});
    EXPECT_EQ(download(), "done");
    EXPECT_EQ(ReadFile(local + ".png"), "a picture");
    // Both attempts so far went straight to GET, since there was no local picture to compare. Once
    // there is one, a HEAD request comes first, and an equal checksum makes the GET unnecessary.
    EXPECT_EQ(web.TakeRequests(), (Requests{"GET " + page, "GET " + page}));
    EXPECT_EQ(download(), "done");
    EXPECT_EQ(web.TakeRequests(), Requests{"HEAD " + page}) << "expected no download of the same picture";

    web.Put(page, {"another picture, cut off on its way", "", true});
    EXPECT_EQ(download(), "Failed to download map data");
    EXPECT_EQ(ReadFile(local + ".png"), "a picture") << "expected the whole picture after half a download";
}

TEST_F(MapTransfer, DownloadsAPictureOnceForAllRequests) {
    MapDownloadManager& pictures = MapDownloadManager::Instance();
    const auto get = [&] { return pictures.GetMap("u1", "Two Towers", "png"); };
    {
        // Both requests start before a frame runs, so they share one download. When it fails, the
        // first one gets the exception and the second an empty result.
        const auto first = get(), second = get();
        EXPECT_NE(Outcome(first), "done") << "expected a failure before the upload";
        EXPECT_EQ(Outcome(second), "done");
        EXPECT_EQ(second.Result(), std::nullopt);
        EXPECT_EQ(store.Downloads, 1);
    }
    ReplaceFile(local + ".png", "an old picture");
    // Puts the picture into the store directly, so the local file stays outdated and has to be
    // downloaded again.
    Outcome(store.Upload("a picture", "gs://maps/uploads/u1/Two Towers.png", never));
    const auto first = get(), second = get();
    EXPECT_EQ(Outcome(first), "done");
    EXPECT_EQ(Outcome(second), "done");
    EXPECT_EQ(first.Result(), "a picture") << "expected a new download after a failure";
    EXPECT_EQ(second.Result(), "a picture");
    // The total includes the failed download from above, so the two later requests caused just one
    // more.
    EXPECT_EQ(store.Downloads, 2);

    pictures.Clear();
    // No frame runs between the call and Result(), so the picture must be available immediately,
    // even after Clear().
    EXPECT_EQ(get().Result(), "a picture") << "expected the local file at once";
}

}  // namespace
}  // namespace Orvanta

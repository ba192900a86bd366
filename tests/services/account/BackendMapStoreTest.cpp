/*
 * Runs the map store against a real backend server that keeps its files in a fresh folder. The
 * client signs in first, because the player's id names the folder for uploads. One map is then
 * uploaded, checked, downloaded and finally deleted, with forbidden uploads and downloads tried in
 * between.
 */
#include "account/BackendMapStore.h"

#include "BackendServer.h"
#include "account/AuthManager.h"
#include "account/ClientWithTestBackend.h"
#include "core/Checksum.h"
#include "core/Files.h"
#include "data/regions/StageInfo.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

class UploadedMaps : public ClientWithTestBackend {};

TEST_F(UploadedMaps, AreStoredAtTheBackend) {
    const std::string folder = FreshFolder();
    const BackendServer server({.Folder = folder});
    UseBackend(server.Address(), server.Certificate());
    ResultOf(AuthManager::Instance().AnonymousSignin());
    BackendMapStore store;
    const std::string uploads = store.StoreAddress() + "/uploads/",
                      ownFolder = uploads + AuthManager::Instance().User();

    ResultOf(store.Upload("a map", ownFolder + "/Attic.lm", {}));
    EXPECT_EQ(
        ReadFile(Format("{0}/maps/uploads/{1}/Attic.lm", folder, AuthManager::Instance().User())), "a map")
        << "the map should be in the file in which game servers look for it";
    EXPECT_EQ(ResultOf(store.Checksum(ownFolder + "/Attic.lm", {})), Md5Base64("a map"));
    EXPECT_EQ(ResultOf(store.Download(ownFolder + "/Attic.lm", 100, {})), "a map");
    // The map has 5 bytes, so a limit of 4 must make the download fail instead of cutting it off.
    EXPECT_THROW(ResultOf(store.Download(ownFolder + "/Attic.lm", 4, {})), std::runtime_error);

    // The folder belongs to another player, so the path is valid but the permission is missing.
    EXPECT_EQ(CodeOf(store.Upload("mine now", uploads + "lee/Attic.lm", {})), StatusCode::PermissionDenied);
    // Paths that climb out of the folder, name a subfolder or have no file name are invalid, even
    // below the player's own folder.
    for (const char* path : {"/../../accounts.db", "/..", "/a/b", "/"})
        EXPECT_EQ(CodeOf(store.Upload("", ownFolder + path, {})), StatusCode::InvalidArgument) << path;

    const std::string agreement = Format("/agreement/{0}/today.txt", AuthManager::Instance().User());
    ResultOf(store.Upload("yes", store.StoreAddress() + agreement, {}));
    EXPECT_EQ(ReadFile(folder + "/maps" + agreement), "yes");
    EXPECT_EQ(CodeOf(store.Download(store.StoreAddress() + agreement, 100, {})), StatusCode::InvalidArgument)
        << "other players shouldn't be able to read it";

    EXPECT_EQ(store.CdnAddress(), "");
    // Changes a copy of the table and then replaces the whole table. "test" is the region that
    // UseBackend has added.
    auto regions = *DataManager::StageInfo;
    regions.Find("test")->RemoteAssetUrl = "https://example.org";
    regions.Find("test")->HasCdn = true;
    DataManager::StageInfo.Replace(regions);
    EXPECT_EQ(store.CdnAddress(), "https://example.org");

    ResultOf(store.Delete(ownFolder + "/Attic.lm", {}));
    // A missing map has its own exception type, so callers can tell it from other failures.
    EXPECT_THROW(ResultOf(store.Checksum(ownFolder + "/Attic.lm", {})), MapStoreInterface::NotFound);
}

}  // namespace
}  // namespace Orvanta

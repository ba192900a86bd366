/*
 * Tests the maps that players build: saving, submitting, finding, rating and deleting them, the
 * runs on them, and their uploaded files. Kim is usually the builder and Lee the other player;
 * both work on the same store. Saving a map and uploading its file are separate calls, so several
 * tests cover a file without a map. Call throws a Refusal if the backend rejects a request, while
 * TryCall returns false. The clocks of the accounts stand still until a test moves them, which
 * makes orders, quotas and run times predictable.
 */
#include <filesystem>

#include "RunScores.h"
#include "TestAccount.h"
#include "calls/Map.h"
#include "calls/MapFiles.h"
#include "calls/UserData.h"
#include "core/Checksum.h"
#include "core/Files.h"
#include "data/constants/SupplyConsts.h"
#include "rules/Lookups.h"
#include "store/BackendFolder.h"

namespace Orvanta::Backend {
namespace {

// Joins the names in their order, so that one comparison checks both which maps are in a list and
// how they are sorted. An empty list gives "".
template <class Maps>
std::string NamesOf(const Maps& maps) {
    std::vector<std::string> names;
    for (const Commons::MapEntry& map : maps) names.push_back(map.mapname());
    return Join(names, ", ");
}

class CommunityMaps : public AccountTest {
protected:
    // Uses the store of the fixture, so Lee sees what Kim's calls have changed.
    TestAccount lee{store, "lee"};

    // Returns a copy of the list in the response, which holds the player's other maps too and not
    // just the saved one.
    static auto Save(TestAccount& player, const std::string& name, const std::string& mode = "TimeAttack") {
        Frontend::SaveMapRequest request;
        request.set_mapname(name);
        request.set_mapmode(mode);
        return player.Call(Calls::Map::SaveMap, request).maps();
    }
    static void Submit(TestAccount& player, const std::string& name) {
        Frontend::SubmitMapRequest request;
        request.set_mapname(name);
        player.Call(Calls::Map::SubmitMap, request);
    }
    // Makes one of the calls that like, dislike or bookmark a map of Kim's. Returns the changed map.
    static auto Mark(TestAccount& player,
        UnaryCall<Frontend::UserMapActionRequest, Frontend::UserMapActionResponse> call,
        const std::string& name) {
        Frontend::UserMapActionRequest request;
        request.set_creatorid("kim");
        request.set_mapname(name);
        return player.Call(call, request).map();
    }
    // Reports a run of 40 seconds without having begun it. That is accepted because the test
    // accounts count as trusted clients unless a test sets IsClientTrusted to false.
    static void Finish(TestAccount& player, const std::string& docId) {
        Frontend::PostSingleModeRecordRequest run;
        run.set_docid(docId);
        run.set_matchtype("TimeAttack");
        run.set_score(40);
        player.Call(Calls::Map::PostSingleModeRecord, run);
    }
};

TEST_F(CommunityMaps, AreVisibleToOthersOnceTheyAreSubmitted) {
    const auto savedMaps = Save(kim, "Rope Garden");
    ASSERT_EQ(savedMaps.size(), 1);
    // The ID consists of the creator's ID, a hyphen and the map's name. Other tests build IDs such
    // as "kim-Attic" from this rule.
    EXPECT_EQ(savedMaps[0].docid(), "kim-Rope Garden");
    EXPECT_EQ(savedMaps[0].creatortag(), "kim#0001");
    EXPECT_GT(savedMaps[0].timelimit(), 0);
    EXPECT_GT(savedMaps[0].publishdata().createddate().seconds(), 0);
    // Saving under the same name replaces the map, even with another mode, so the list still has
    // one entry.
    EXPECT_EQ(NamesOf(Save(kim, "Rope Garden", "Main")), "Rope Garden");

    Frontend::SearchMapRequest search;
    search.set_criteria(Frontend::MAP_NAME);
    // Part of a name is enough and case doesn't matter: "gARd" finds "Rope Garden", but not before
    // it is submitted.
    search.set_value("gARd");
    EXPECT_EQ(NamesOf(lee.Call(Calls::Map::SearchMap, search).maps()), "");
    Frontend::GetMapRequest wanted;
    wanted.set_creatorid("kim");
    wanted.set_mapname("Rope Garden");
    // Before submission a map can be fetched by its creator alone. Others get a response without a
    // map.
    EXPECT_FALSE(lee.Call(Calls::Map::GetMap, wanted).has_map());
    EXPECT_TRUE(kim.Call(Calls::Map::GetMap, wanted).has_map());

    Submit(kim, "Rope Garden");
    // A map can't be submitted twice, and Lee can't submit it at all, because the name is looked
    // up among his own maps.
    EXPECT_THROW(Submit(kim, "Rope Garden"), Refusal);
    EXPECT_THROW(Submit(lee, "Rope Garden"), Refusal);
    EXPECT_EQ(NamesOf(lee.Call(Calls::Map::SearchMap, search).maps()), "Rope Garden");
    for (const char* inAnyLanguage : {"harbour", "항구"}) {
        search.set_value(inAnyLanguage);
        EXPECT_EQ(NamesOf(lee.Call(Calls::Map::SearchMap, search).maps()), "Harbour");
    }
    // Creator tags are also matched by a part and without regard to case: "KIM#" finds "kim#0001".
    search.set_criteria(Frontend::CREATOR_TAG);
    search.set_value("KIM#");
    EXPECT_EQ(NamesOf(lee.Call(Calls::Map::SearchMap, search).maps()), "Rope Garden");
    EXPECT_EQ(NamesOf(lee.Call(Calls::Map::ListMyMaps).maps()), "");

    // Makes the map a favourite, so that its deletion also has to remove it from that list.
    Mark(kim, Calls::Map::FavoriteMap, "Rope Garden");
    Frontend::DeleteMapRequest remove;
    remove.set_mapname("Rope Garden");
    lee.Call(Calls::Map::DeleteMap, remove);  // does nothing, because the map isn't Lee's
    EXPECT_EQ(NamesOf(lee.Call(Calls::Map::SearchMap, search).maps()), "Rope Garden");
    EXPECT_EQ(kim.Call(Calls::Map::DeleteMap, remove).maps_size(), 0);
    EXPECT_EQ(kim.State.favoritemaps_size(), 0);
    EXPECT_EQ(NamesOf(lee.Call(Calls::Map::SearchMap, search).maps()), "");
}

// Map names are also file names.
TEST_F(CommunityMaps, NeedAValidNameAndMode) {
    // These are blank names, paths that would lead out of the player's folder, a line break and a
    // name that is too long. Dots, spaces and letters of other scripts are fine within a name.
    for (const char* name :
        {"", " ", "..", "../kim", "a\\b", "a\nb", "a name that is longer than a match can say"})
        EXPECT_THROW(Save(kim, name), Refusal) << name;
    // Modes must be spelled exactly. "All" is accepted as a filter for lists, but no map can have
    // it as its mode.
    for (const char* mode : {"", "All", "timeattack"}) EXPECT_THROW(Save(kim, "Fine", mode), Refusal) << mode;
    EXPECT_EQ(NamesOf(Save(kim, "성 2.0")), "성 2.0");
}

TEST_F(CommunityMaps, AreFilteredAndSortedAsRequested) {
    for (const char* name : {"Bridges", "attic", "Caves"}) {
        Save(kim, name, std::string(name) == "Caves" ? "Main" : "TimeAttack");
        Submit(kim, name);
        // Keeps the submissions a minute apart, because equal times would leave the order by date
        // open.
        kim.Now += 60s;
    }
    // One like and one run by Lee give each of these sort orders a single possible winner.
    Mark(lee, Calls::Map::LikeMap, "Bridges");
    Finish(lee, "kim-Caves");
    // An empty mode or "All" doesn't filter by mode, an empty tag doesn't filter either, and a
    // limit of 0 means no limit. Sorting by name ignores case: with plain byte order "attic" would
    // come after "Caves".
    const struct {
        const char *Mode, *Tag, *SortBy;
        bool Descends;
        int Limit;
        const char* Names;
    } cases[] = {
        {"", "", "", false, 0, "Caves, attic, Bridges"},  // newest first by default
        {"All", "", "name", false, 0, "attic, Bridges, Caves"},
        {"TimeAttack", "", "name", true, 0, "Bridges, attic"},
        {"timeattack", "", "", false, 0, ""},
        {"", "Wire", "", false, 0, ""},
        {"", "", "likes", true, 1, "Bridges"},
        {"", "", "finishes", true, 1, "Caves"},
        {"", "", "published", false, 2, "Bridges, attic"},
    };
    for (const auto& c : cases) {
        Frontend::ListCommunityMapsRequest request;
        request.set_creatorid("kim");
        request.set_mapmode(c.Mode);
        request.add_tags(c.Tag);
        request.set_sortby(c.SortBy);
        request.set_sortdesc(c.Descends);
        request.set_limit(c.Limit);
        EXPECT_EQ(NamesOf(lee.Call(Calls::Map::ListCommunityMaps, request).maps()), c.Names)
            << c.Mode << " by " << c.SortBy;
    }
    Frontend::ListCommunityMapsRequest secondByName;
    secondByName.set_creatorid("kim");
    secondByName.set_sortby("name");
    secondByName.set_offset(1);
    // By name the maps are attic, Bridges, Caves. Skipping one leads to Bridges, which has the
    // only like.
    EXPECT_EQ(lee.Call(Calls::Map::ListCommunityMaps, secondByName).maps(0).likes(), 1u);
    Frontend::GetRandomMapRequest random;
    // Caves is Kim's only map with this mode, so the random choice has a single outcome.
    random.set_mapmode("Main");
    random.set_creatorid("kim");
    EXPECT_EQ(lee.Call(Calls::Map::GetRandomMap, random).map().mapname(), "Caves");
    random.set_creatorid("nobody");
    EXPECT_FALSE(lee.Call(Calls::Map::GetRandomMap, random).has_map());
}

TEST_F(CommunityMaps, AreSortedForTheirCreatorByTheLastSave) {
    for (const char* name : {"Attic", "Bridges", "Caves", "Dunes"}) {
        Save(kim, name);
        kim.Now += 60s;
    }
    // Takes place after the last save. Bridges still comes last below, so submitting a map doesn't
    // count as saving it.
    Submit(kim, "Bridges");
    store.Run("DELETE FROM save WHERE map = 'kim-Dunes'");  // as if an older backend had saved it
    // Saving Attic again moves it from the oldest place to the front. Dunes keeps its place
    // although its row in `save` is gone.
    EXPECT_EQ(NamesOf(Save(kim, "Attic")), "Attic, Dunes, Caves, Bridges");
    // The offset is applied before the limit: skipping 3 of 4 maps leaves one, even with a limit
    // of 3. An ascending order by "published" is the exact reverse of the default one.
    const struct {
        const char* SortBy;
        bool Descends;
        int Offset, Limit;
        const char* Names;
    } cases[] = {
        {"", true, 0, 0, "Attic, Dunes, Caves, Bridges"},
        {"", true, 0, 3, "Attic, Dunes, Caves"},
        {"", true, 3, 3, "Bridges"},
        {"published", false, 0, 0, "Bridges, Caves, Dunes, Attic"},
        {"name", false, 1, 2, "Bridges, Caves"},
    };
    for (const auto& c : cases) {
        Frontend::ListMyMapsRequest request;
        request.set_sortby(c.SortBy);
        request.set_sortdesc(c.Descends);
        request.set_offset(c.Offset);
        request.set_limit(c.Limit);
        EXPECT_EQ(NamesOf(kim.Call(Calls::Map::ListMyMaps, request).maps()), c.Names)
            << "by '" << c.SortBy << "' from " << c.Offset;
    }
}

// A response with all maps would be too large. Clients look up their player's favourites in this list, so it
// must contain them.
TEST_F(CommunityMaps, AreListedUpToALimit) {
    // The third parameter fills three columns with i + 1, so higher numbers are newer and "299" is
    // the newest map.
    for (int i = 0; i < 300; ++i)  // rows as an older version of the game has written them
        store.Run("INSERT INTO map VALUES (?1, 'lee', ?2, 'TimeAttack', ?3, ?3, ?3)", Format("lee-{0}", i),
            std::to_string(i), i + 1);
    store.Run("INSERT INTO mark VALUES ('lee-7', 'Like', 'ann')");
    // The rows were inserted directly, without the backend's calls, so the lookup tables have to
    // be brought up to date first.
    RebuildOutdatedLookupTables(store);
    store.OpenAndRepair();  // forgets the statements of the conversion, which read whole tables
    kim.State.add_favoritemaps("lee-3");
    Frontend::ListCommunityMapsRequest request;
    request.set_sortby("likes");
    request.set_sortdesc(true);
    const auto maps = kim.Call(Calls::Map::ListCommunityMaps, request).maps();
    EXPECT_EQ(maps[0].mapname(), "7");
    EXPECT_LT(maps.size(), 300);
    const auto isListed = [&](const char* name) {
        return std::ranges::count(maps, name, &Commons::MapEntry::mapname);
    };
    // Map 299 is listed because it is new, and map 3 because it is Kim's favourite. Map 2 is just
    // one step older than map 3 and is missing, which proves that the favourite alone made the
    // difference.
    EXPECT_TRUE(isListed("299") && isListed("3"));
    EXPECT_FALSE(isListed("2"));
    Frontend::SearchMapRequest search;
    search.set_value("29");
    EXPECT_EQ(kim.Call(Calls::Map::SearchMap, search).maps_size(), 13)
        << "expected 29, 129, 229, and 290 to 299";
}

TEST_F(CommunityMaps, AreLikedOrDisliked) {
    Save(kim, "Attic");
    Submit(kim, "Attic");
    const struct {
        // Holds the call itself, so that one loop can run different calls and name the path of the
        // one that fails.
        UnaryCall<Frontend::UserMapActionRequest, Frontend::UserMapActionResponse> Call;
        // The expected counts after each step. A second like changes nothing, a dislike replaces
        // the like, and taking back a like leaves a dislike alone. The next like replaces the
        // dislike, and taking it back leaves 0 and 0.
        unsigned Likes, Dislikes;
    } steps[] = {{Calls::Map::LikeMap, 1, 0}, {Calls::Map::LikeMap, 1, 0}, {Calls::Map::DislikeMap, 0, 1},
        {Calls::Map::UnlikeMap, 0, 1}, {Calls::Map::LikeMap, 1, 0}, {Calls::Map::UnlikeMap, 0, 0}};
    // Kim's bookmark must stay at 1 through all steps, because likes and dislikes don't affect it.
    Mark(kim, Calls::Map::FavoriteMap, "Attic");
    for (const auto& step : steps) {
        SCOPED_TRACE(step.Call.Path);
        const Commons::MapEntry map = Mark(lee, step.Call, "Attic");
        EXPECT_EQ(map.likes(), step.Likes);
        EXPECT_EQ(map.dislikes(), step.Dislikes);
        EXPECT_EQ(map.favorites(), 1u);
        // Lee is the only one who rates the map, so his own lists must be as long as the totals of
        // the map.
        EXPECT_EQ(lee.State.likedmaps_size(), int(step.Likes));
        EXPECT_EQ(lee.State.dislikedmaps_size(), int(step.Dislikes));
    }
    EXPECT_THROW(Mark(lee, Calls::Map::LikeMap, "Nowhere"), Refusal);
}

TEST_F(CommunityMaps, LoseTheirRecordsWhenTheyAreChangedBeforePublication) {
    Frontend::GetMapRequest wanted;
    wanted.set_creatorid("kim");
    wanted.set_mapname("Attic");
    const auto countRecords = [&] { return kim.Call(Calls::Map::GetMap, wanted).map().leaderboard_size(); };
    Save(kim, "Attic");
    Finish(kim, "kim-Attic");
    EXPECT_EQ(countRecords(), 1);
    // The same save has opposite results: before submission it clears the records, after it they
    // stay. A new run is needed in between, because this save has removed the first one.
    Save(kim, "Attic");
    EXPECT_EQ(countRecords(), 0) << "nobody has finished the changed map";
    Finish(kim, "kim-Attic");
    Submit(kim, "Attic");
    Save(kim, "Attic");
    EXPECT_EQ(countRecords(), 1) << "a builder shouldn't be able to remove the records of others";
}

TEST_F(CommunityMaps, CanBeWithdrawnUntilTheyArePublished) {
    Save(kim, "Attic");
    Submit(kim, "Attic");
    Frontend::UnsubmitMapRequest request;
    request.set_mapname("Attic");
    EXPECT_FALSE(kim.TryCall(Calls::Map::UnsubmitMap, request));
    // Submitting has already published the map, which is why the withdrawal was refused. This puts
    // it back into the state between submission and publication.
    store.Run("UPDATE map SET published = 0 WHERE creator = 'kim'");
    EXPECT_FALSE(kim.Call(Calls::Map::UnsubmitMap, request).maps(0).publishdata().has_submitteddate());
    // Would throw if the withdrawn map still counted as submitted.
    Submit(kim, "Attic");
}

TEST_F(CommunityMaps, AreLimitedPerPlayer) {
    const int maximum = DataManager::SupplyConsts->MapsPerPlayer;
    for (int i = 0; i < maximum; ++i) Save(kim, std::to_string(i));
    EXPECT_THROW(Save(kim, "one more"), Refusal);
    EXPECT_EQ(Save(kim, "0", "Main").size(), maximum) << "existing maps must still be replaceable";
    // The limit counts the maps of one player, so Kim's full list doesn't stop Lee.
    EXPECT_EQ(Save(lee, "0").size(), 1);
}

TEST_F(CommunityMaps, AreDeletedWithTheirFiles) {
    *BackendFolder = FreshFolder();
    const auto tryUpload = [this](const std::string& map) {
        Frontend::MapFileRequest file;
        file.set_path(Format("uploads/kim/{0}.lm", map));
        return kim.TryCall(Calls::MapFiles::Upload, file);
    };
    const auto files = [] { return ListFiles(*BackendFolder + "/maps/uploads/kim"); };
    // The second name starts with the first one and a dot. Deleting every file that begins with
    // "Attic." would also remove the file of the other map.
    for (const char* map : {"Attic", "Attic.2"}) {
        Save(kim, map);
        EXPECT_TRUE(tryUpload(map));
    }
    Frontend::DeleteMapRequest remove;
    remove.set_mapname("Attic");
    kim.Call(Calls::Map::DeleteMap, remove);
    EXPECT_EQ(files(), std::vector<std::string>{"Attic.2.lm"});

    // Interrupted saves have left files without a map.
    const int maximum = 3 * DataManager::SupplyConsts->MapsPerPlayer;
    // Creates one file less than the maximum, and the file of Attic.2 completes it. With 10 maps
    // per player, that is 29 + 1 = 30 files. The next upload must then remove the files without a
    // map, but keep that of Attic.2 and the new one.
    for (int i = 1; i < maximum; ++i)
        AppendToFile(Format("{0}/maps/uploads/kim/{1}.lm", *BackendFolder, i), "");
    EXPECT_TRUE(tryUpload("Cellar"));
    EXPECT_EQ(files(), (std::vector<std::string>{"Attic.2.lm", "Cellar.lm"}));
}

// Several devices may save the same map at once.
TEST_F(CommunityMaps, AreOnlyReplacedIfTheClientKnowsTheirChecksum) {
    *BackendFolder = FreshFolder();
    // The client expects that the backend still has `knownContent`.
    const auto tryUpload = [this](const char* content, std::optional<std::string> knownContent) {
        Frontend::MapFileRequest file;
        file.set_path("uploads/kim/Attic.lm");
        file.set_content(content);
        if (knownContent) file.mutable_if_match()->add_checksums(Md5Base64(*knownContent));
        return kim.TryCall(Calls::MapFiles::Upload, file);
    };
    // There is no file yet, so a wrong checksum doesn't matter. Nor does it matter for the next
    // upload, as long as no map is saved.
    EXPECT_TRUE(tryUpload("left over", "nothing"));
    EXPECT_TRUE(tryUpload("first", "nothing")) << "a file without a map must be replaceable";
    // From here on the file belongs to a saved map, and the checksum decides.
    Save(kim, "Attic");
    EXPECT_TRUE(tryUpload("second", "first"));
    // The file now holds "second", so a client that still expects "first" would overwrite a change
    // it doesn't know.
    EXPECT_FALSE(tryUpload("third", "first"));
    EXPECT_TRUE(tryUpload("fourth", std::nullopt))
        << "uploads without checksums must be accepted from older games";
}

// These tests upload files of several megabytes from other machines.
class UploadedMapFiles : public CommunityMaps {
protected:
    // The quotas don't apply to the loopback address, so both players get other addresses. They
    // differ because one quota is counted per address.
    UploadedMapFiles() {
        *BackendFolder = FreshFolder();
        kim.Address = "192.168.0.7";
        lee.Address = "192.168.0.8";
    }
    // Returns false if the backend rejects the file.
    static bool TryUpload(TestAccount& player, const std::string& path, size_t megabytes) {
        Frontend::MapFileRequest file;
        file.set_path(path);
        // Shifting by 20 turns megabytes into bytes: 1 becomes 1,048,576. With 0 the file is empty
        // and uses up no quota.
        file.set_content(std::string(megabytes << 20, 'x'));
        return player.TryCall(Calls::MapFiles::Upload, file);
    }
    // Puts a file into the folder without an upload, so it takes up space but doesn't count
    // towards the address's daily quota.
    static void CreateFile(const std::string& path, int megabytes) {
        const std::string file = Format("{0}/maps/{1}", *BackendFolder, path);
        ReplaceFile(file, "");
        // resize_file needs an existing file, hence the empty one above. The size is widened
        // before the shift, because an int would overflow from 2,048 megabytes on.
        std::filesystem::resize_file(file, uintmax_t(megabytes) << 20);
    }
    static void SetAgeToOneDay(const std::string& path) {
        const std::string file = Format("{0}/maps/{1}", *BackendFolder, path);
        // 25 hours are safely past the limit of one day, even if the test runs slowly.
        std::filesystem::last_write_time(file, std::filesystem::file_time_type::clock::now() - 25h);
    }
    static std::vector<std::string> ListStoredFiles() { return ListFilesBelow(*BackendFolder + "/maps"); }
    const SupplyConsts& rules = *DataManager::SupplyConsts;
};

TEST_F(UploadedMapFiles, AreLimitedInTotal) {
    // Without a saved map, Lee's large file would count as a leftover and could be removed to make
    // room.
    Save(lee, "Attic");
    // Uses up the whole quota, so that even one more megabyte is too much.
    CreateFile("uploads/lee/Attic.lm", rules.MegabytesOfMaps);
    EXPECT_TRUE(TryUpload(kim, "uploads/kim/Attic.lm", 0));
    EXPECT_FALSE(TryUpload(kim, "uploads/kim/Attic.lm", 1));
    EXPECT_TRUE(TryUpload(kim, "agreement/kim/today.txt", 0))
        << "agreements must be accepted while the disk quota is used up";
    EXPECT_FALSE(TryUpload(kim, "agreement/kim/today.txt", 1));
    // The size of the replaced file must not be counted along with the new one. This also frees
    // the space that Kim's next upload needs.
    EXPECT_TRUE(TryUpload(lee, "uploads/lee/Attic.lm", 1))
        << "a smaller file must be able to replace a larger one";
    EXPECT_TRUE(TryUpload(kim, "uploads/kim/Attic.lm", 1))
        << "uploads must be accepted once there is space again";
}

TEST_F(UploadedMapFiles, AreLimitedPerPlayer) {
    Save(kim, "Attic");
    // Leaves exactly 1 megabyte. Cellar fills it, and Roof fits afterwards only because Cellar has
    // no saved map and makes way.
    CreateFile("uploads/kim/Attic.lm", rules.MegabytesOfMapsPerPlayer - 1);
    EXPECT_TRUE(TryUpload(kim, "uploads/kim/Cellar.lm", 1));
    EXPECT_TRUE(TryUpload(kim, "uploads/kim/Roof.lm", 1)) << "files without a saved map must be replaced";
    EXPECT_FALSE(TryUpload(kim, "uploads/kim/Roof.lm", 2));
    // The rejected upload must leave the earlier version of Roof in place.
    EXPECT_EQ(ListStoredFiles(), (std::vector<std::string>{"uploads/kim/Attic.lm", "uploads/kim/Roof.lm"}));
    EXPECT_TRUE(TryUpload(lee, "uploads/lee/Roof.lm", 2));
    kim.Address = LoopbackAddress;
    EXPECT_TRUE(TryUpload(kim, "uploads/kim/Roof.lm", 2)) << "the owner of the backend must have no quota";
}

TEST_F(UploadedMapFiles, AreLimitedPerAddressAndDay) {
    const auto uploadUntilRejected = [&] {
        int megabytes = 0;
        // Deletes the stored files after each accepted upload, so that the quotas for disk space
        // can't be what ends the loop.
        for (; TryUpload(kim, "uploads/kim/Attic.lm", 10); megabytes += 10)
            DeleteFolder(*BackendFolder + "/maps");
        return megabytes;
    };
    // The comparison is exact, so the quota must be a multiple of 20: both it and its half are
    // used up in steps of 10. With 200 megabytes, 20 uploads would pass here and 10 after the
    // pause.
    EXPECT_EQ(uploadUntilRejected(), rules.MegabytesOfMapsPerAddress);
    EXPECT_TRUE(TryUpload(lee, "uploads/lee/Attic.lm", 10));
    // Half a day gives back half of the quota, so it refills steadily instead of all at once after
    // a day.
    kim.Now += 12h;
    EXPECT_EQ(uploadUntilRejected(), rules.MegabytesOfMapsPerAddress / 2);
}

TEST_F(UploadedMapFiles, AreDeletedAfterADayIfNoMapIsSaved) {
    Save(kim, "Attic");
    // All three files are old enough. The first has a saved map and stays, the second has none,
    // and the third belongs to a player without an account.
    for (const char* path : {"uploads/kim/Attic.lm", "uploads/kim/Cellar.lm", "uploads/gone/Roof.lm"}) {
        CreateFile(path, 1);
        SetAgeToOneDay(path);
    }
    CreateFile("uploads/kim/Hall.lm", 1);
    // The only call to the backend since the files were created, so it has to do the cleaning, in
    // the folders of other players too. Hall has no map either, but is too new to be removed.
    EXPECT_TRUE(TryUpload(lee, "uploads/lee/Attic.lm", 1));
    EXPECT_EQ(ListStoredFiles(),
        (std::vector<std::string>{"uploads/kim/Attic.lm", "uploads/kim/Hall.lm", "uploads/lee/Attic.lm"}));
}

TEST_F(UploadedMapFiles, AreDeletedWithTheirAccount) {
    // Agreements are kept in another folder than maps, and both must be emptied.
    for (const char* path : {"uploads/kim/Attic.lm", "agreement/kim/today.txt"})
        EXPECT_TRUE(TryUpload(kim, path, 0));
    EXPECT_TRUE(TryUpload(lee, "uploads/lee/Attic.lm", 0));
    kim.Call(Calls::UserData::DeleteUser);
    EXPECT_EQ(ListStoredFiles(), std::vector<std::string>{"uploads/lee/Attic.lm"});
}

// A backend that is open to other machines can't trust the runs that clients report.
TEST_F(CommunityMaps, CountOnlyPossibleRuns) {
    // Turns on the checks that the trusted accounts of the other tests skip.
    lee.IsClientTrusted = false;
    const auto tryPost = [&](const char* map, float score, std::chrono::seconds timePassed = 0s) {
        // Moves the clock before the run is posted, so the run is judged at the later time.
        lee.Now += timePassed;
        Frontend::PostSingleModeRecordRequest run;
        run.set_docid(map);
        run.set_matchtype("Stage");
        run.set_score(score);
        return lee.TryCall(Calls::Map::PostSingleModeRecord, run);
    };
    EXPECT_FALSE(tryPost("Prologue-01", 60)) << "a run that wasn't begun must be rejected";
    // This score reports the start of a run. The clock then advances by 60 seconds once, so the
    // later scores are measured against 60.
    EXPECT_TRUE(tryPost("Prologue-01", ScoreAtStart));
    EXPECT_FALSE(tryPost("Prologue-02", 60, 60s))
        << "a run on another map than the begun one must be rejected";
    EXPECT_FALSE(tryPost("Prologue-01", 0.001f)) << "an impossibly fast run must be rejected";
    EXPECT_FALSE(tryPost("Prologue-01", 90)) << "a run longer than the time since its start must be rejected";
    // 59 seconds fit into the 60 that have passed. The rejected posts before it must not have
    // ended the run, but this one does.
    EXPECT_TRUE(tryPost("Prologue-01", 59));
    EXPECT_FALSE(tryPost("Prologue-01", 59)) << "a run must not be counted twice";
    EXPECT_FALSE(tryPost("Nowhere", ScoreAtStart)) << "an unknown map must not get a leaderboard";
}

TEST_F(CommunityMaps, DontCountRunsBegunOnADeletedMapOfTheSameName) {
    lee.IsClientTrusted = false;
    const auto tryPost = [this](float score) {
        Frontend::PostSingleModeRecordRequest run;
        run.set_docid("kim-Attic");
        run.set_matchtype("TimeAttack");
        run.set_score(score);
        return lee.TryCall(Calls::Map::PostSingleModeRecord, run);
    };
    Save(kim, "Attic");
    Submit(kim, "Attic");
    // Lee begins his run on the first map. The one that Kim saves after deleting it has the same
    // ID, so the ID alone can't tell them apart.
    EXPECT_TRUE(tryPost(ScoreAtStart));
    Frontend::DeleteMapRequest remove;
    remove.set_mapname("Attic");
    kim.Call(Calls::Map::DeleteMap, remove);
    Save(kim, "Attic");
    Submit(kim, "Attic");
    lee.Now += 60s;
    // A run of 40 seconds would fit into the 60 that have passed, so the deletion is the only
    // reason to reject it. After a new start, the same score is accepted.
    EXPECT_FALSE(tryPost(40));
    EXPECT_TRUE(tryPost(ScoreAtStart));
    lee.Now += 60s;
    EXPECT_TRUE(tryPost(40));
}

// The game also offers maps that it finds in its folders and that no table lists.
TEST_F(CommunityMaps, HaveLeaderboardsEvenIfNoTableListsThem) {
    // The run of a trusted client is enough to give an unlisted map a leaderboard.
    Finish(kim, "Orvanta-Hidden");
    Frontend::PostSingleModeRecordRequest run;
    run.set_docid("Orvanta-Hidden");
    run.set_matchtype("TimeAttack");
    // Reporting a start returns the map without adding an entry, so the leaderboard holds Kim's
    // run alone and Lee has no entry of his own.
    run.set_score(ScoreAtStart);
    const Commons::MapEntry map = lee.Call(Calls::Map::PostSingleModeRecord, run).map();
    EXPECT_EQ(map.leaderboard_size(), 1);
    EXPECT_FALSE(map.has_myentry());
    // Unlisted maps are accepted, but an empty ID names no map and must still be refused.
    run.set_docid("");
    EXPECT_THROW(lee.Call(Calls::Map::PostSingleModeRecord, run), Refusal);
}

}  // namespace
}  // namespace Orvanta::Backend

#include "server/CallDispatcher.h"

#include <gtest/gtest.h>
#include <sqlite3.h>
#include <sys/wait.h>

#include <algorithm>
#include <atomic>
#include <csignal>
#include <filesystem>
#include <functional>
#include <optional>
#include <thread>

#include "RunScores.h"
#include "calls/Identity.h"
#include "calls/Map.h"
#include "calls/Puzzle.h"
#include "calls/Reward.h"
#include "calls/Session.h"
#include "calls/Sync.h"
#include "calls/UserData.h"
#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/progression/TutorialStep.h"
#include "rules/ClaimStates.h"
#include "store/Account.h"
#include "store/Secrets.h"
#include "support/FreshFolder.h"
#include "support/FullDisk.h"

namespace Orvanta::Backend {
namespace {

const std::string secret(32, 'x');

class StoredAccounts : public testing::Test {
protected:
    const std::string file = FreshFolder() + "/accounts.db";
    std::optional<CallDispatcher> dispatcher;
    std::string token;

    StoredAccounts() { Restart(); }

    void Restart() {
        dispatcher.reset();
        dispatcher.emplace(file, std::chrono::hours(1));
        token = SignIn().token();
    }
    identity::SignInResponse SignIn(const std::string& name = "") {
        identity::SignInRequest request;
        request.set_secret(name + secret);
        identity::SignInResponse response;
        response.ParseFromString(
            dispatcher->Handle({Calls::Identity::SignIn.Path, "", request.SerializeAsString(), ""}));
        return response;
    }
    Commons::UserState State() {
        Frontend::SyncResponse response;
        response.ParseFromString(dispatcher->Handle({Calls::Sync::Sync.Path, token, "", ""}));
        return response.userstate();
    }

    // Replaces the data of all accounts with bytes that can't be parsed.
    void DamageStates() const {
        Database other(file);
        other.Run("UPDATE account SET state = x'ffff'");
    }

    // Uses a life and returns how many are left.
    int Respawn(const std::string& callId) {
        Frontend::PuzzleRespawnRequest request;
        request.set_matchtype("DailyPuzzle");
        Frontend::PuzzleRespawnResponse response;
        response.ParseFromString(dispatcher->Handle(
            {Calls::Puzzle::PuzzleRespawn.Path, token, request.SerializeAsString(), callId}));
        return response.userstate().dailypuzzlelifecount();
    }
};

// A client that gets no response repeats the call with the same id. Two different respawns have equal
// requests, so only the id tells them apart.
TEST_F(StoredAccounts, AreChargedOnceForRepeatedCalls) {
    const int livesLeft = Respawn("first");
    EXPECT_EQ(Respawn("first"), livesLeft);
    EXPECT_EQ(Respawn("second"), livesLeft - 1);
    EXPECT_EQ(Respawn("first"), livesLeft) << "the first call must not be charged again after another call";
    Restart();
    EXPECT_EQ(Respawn("second"), livesLeft - 1)
        << "a repeated call must not be charged again after a restart";
    EXPECT_EQ(Respawn("third"), livesLeft - 2);
    const CallDispatcher::Call other{Calls::Sync::Sync.Path, token, "", "third"};
    Frontend::SyncResponse state;
    state.ParseFromString(dispatcher->Handle(other));
    EXPECT_FALSE(state.userstate().userdata().userid().empty())
        << "another call with the same id must get its own response";
}

TEST_F(StoredAccounts, StartWithAllTutorialsUnseen) {
    const auto unseen = [](const Commons::UserState& state) {
        return std::ranges::count_if(state.claimabletasks(),
            [](const auto& task) { return task.first.starts_with("tu_") && task.second > 0; });
    };
    const auto isStep = [](std::string_view name) { return !name.empty() && name != "None"; };
    const auto steps = std::ranges::count_if(EnumNames<TutorialStep>(), isStep);
    EXPECT_EQ(unseen(State()), steps) << "expected an unseen task for each tutorial step";
    Frontend::ClaimRewardsRequest seen;
    seen.set_userid(State().userdata().userid());
    seen.add_taskids("tu_powerups");
    dispatcher->Handle({Calls::Reward::ClaimRewards.Path, token, seen.SerializeAsString(), "seen"});
    EXPECT_EQ(State().claimabletasks().at("tu_powerups"), AlreadyClaimed);
    EXPECT_EQ(unseen(State()), steps - 1);
}

// The test damages each page of the file in turn, and then all but the first two.
TEST_F(StoredAccounts, SurviveDamagedPages) {
    constexpr size_t pageSize = 4096;
    const std::string id = State().userdata().userid();
    const int lives = Respawn("before");
    dispatcher.reset();
    const std::string intact = ReadFile(file);
    ASSERT_GT(intact.size(), 10 * pageSize);
    std::string log;
    const LogRedirection capture([&log](LogLevel, std::string_view text) { log += text; });
    for (size_t offset = 0; offset <= intact.size(); offset += pageSize) {
        const bool damagesMostPages = offset == intact.size();
        const size_t begin = damagesMostPages ? 2 * pageSize : offset;
        const size_t end = damagesMostPages ? intact.size() : offset + pageSize;
        std::string damaged = intact;
        damaged.replace(begin, end - begin, end - begin, '?');
        ReplaceFile(file, damaged);
        log.clear();
        Restart();
        EXPECT_EQ(State().userdata().userid(), id) << "page " << offset / pageSize;
        EXPECT_EQ(State().dailypuzzlelifecount(), lives) << "page " << offset / pageSize;
        if (damagesMostPages) {
            EXPECT_NE(log.find("Repaired "), log.npos) << log;
            EXPECT_EQ(ReadFile(file + ".damaged"), damaged);
        }
        dispatcher.reset();
    }
}

// A repair reads each table from both ends, up to the damaged page. The table `purchase` has no unique key.
TEST_F(StoredAccounts, LoseOnlyTheRowsOfADamagedPage) {
    constexpr size_t pageSize = 4096;
    dispatcher.reset();
    {
        Database store(file);
        store.Run("INSERT INTO purchase VALUES ('kim', 'gems', 0), ('kim', 'gems', 0)");
        store.Run(R"(
            WITH RECURSIVE numbers (i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM numbers WHERE i < 10000)
            INSERT INTO place (match, owner, uid) SELECT i, 'player ' || i, '' FROM numbers)");
    }
    DeleteFile(file + ".copy");
    std::string damaged = ReadFile(file);
    const size_t page = damaged.find("player 5000") / pageSize * pageSize;
    ReplaceFile(file, damaged.replace(page, pageSize, pageSize, '?'));
    const LogRedirection silence([](auto...) {});
    Database repaired(file);
    EXPECT_EQ(repaired.Run("SELECT count(*) FROM purchase").Int(0), 2);
    EXPECT_GT(repaired.Run("SELECT count(*) FROM place").Int(0), 9'000);
}

TEST_F(StoredAccounts, CanBeCreatedAnewIfTheirFileAndItsCopyAreLost) {
    dispatcher.reset();
    DeleteFile(file + ".copy");
    ReplaceFile(file, std::string(5000, '?'));  // as after a crash of the machine
    Restart();
    EXPECT_FALSE(token.empty());
}

// After a power cut the file can be empty, have tables without rows, or be missing.
TEST_F(StoredAccounts, AreRestoredFromTheCopyWhenTheirFileIsLost) {
    const std::string id = State().userdata().userid();
    std::string copy;
    const LogRedirection silence([](auto...) {});
    const struct {
        const char* What;
        std::function<void()> LoseAccounts;
    } cases[] = {
        {"an empty file", [&] { ReplaceFile(file, ""); }},
        {"tables without rows",
            [&] {
                Database(file).Run("DELETE FROM account");
                ReplaceFile(file + ".copy", copy);  // closing the database has replaced the copy
            }},
        {"a missing file", [&] { DeleteFile(file); }},
    };
    for (const auto& c : cases) {
        dispatcher.reset();
        copy = ReadFile(file + ".copy");
        c.LoseAccounts();
        Restart();
        EXPECT_EQ(State().userdata().userid(), id) << c.What;
    }
}

// The file is damaged while the backend runs.
TEST_F(StoredAccounts, AreRepairedBetweenTwoCalls) {
    const std::string id = State().userdata().userid();
    DamageStates();
    EXPECT_EQ(State().userdata().userid(), id);
}

TEST_F(StoredAccounts, AreRepairedWhenAStreamFindsDamage) {
    const std::string id = State().userdata().userid();
    const CallDispatcher::Caller stream =
        dispatcher->OpenStream({Calls::Session::SessionStream.Path, token, "", ""});
    const LogRedirection silence([](auto...) {});
    DamageStates();
    EXPECT_NO_THROW(dispatcher->HandleMessage(stream, ""));
    DamageStates();
    EXPECT_NO_THROW(dispatcher->CloseStream(stream));
    EXPECT_EQ(State().userdata().userid(), id);
}

// If the game runs twice, each process has its own backend, and both use the same file.
TEST_F(StoredAccounts, CanBeUsedByTwoBackendsAtOnce) {
    constexpr int calls = 100;
    CallDispatcher other(file, std::chrono::hours(1));
    const auto saveMapAndBeginRun = [this](CallDispatcher& backend, int i) {
        Frontend::SaveMapRequest request;
        request.set_mapname(Format("{0} {1}", &backend == &*dispatcher, i));
        request.set_mapmode("Main");
        backend.Handle({Calls::Map::SaveMap.Path, token, request.SerializeAsString(), ""});
        Frontend::PostSingleModeRecordRequest run;
        run.set_docid("Prologue-01");
        run.set_matchtype("Stage");
        run.set_score(ScoreAtStart);
        backend.Handle({Calls::Map::PostSingleModeRecord.Path, token, run.SerializeAsString(), ""});
    };
    std::thread thread([&] {
        for (int i = 0; i < calls; ++i) saveMapAndBeginRun(other, i);
    });
    for (int i = 0; i < calls; ++i) saveMapAndBeginRun(*dispatcher, i);
    thread.join();
    EXPECT_EQ(State().stageattemptcount(), 2 * calls);

    const int livesLeft = Respawn("lost");
    dispatcher.emplace(file, std::chrono::hours(1));  // the client repeats the call to another backend
    EXPECT_EQ(Respawn("lost"), livesLeft);
}

// A repair that fails halfway must not replace the file with the part that it has read.
TEST_F(StoredAccounts, SurviveAnInterruptedRepair) {
    constexpr int players = 300;
    const std::string id = State().userdata().userid();
    dispatcher.reset();
    {
        Database store(file);
        for (int i = 0; i < players; ++i)
            store.Run("INSERT INTO account SELECT NULL, id || ?1, tag, state FROM account LIMIT 1", i);
        store.Run("UPDATE account SET state = x'ffff' WHERE number = 2");
    }
    DeleteFile(file + ".copy");
    const LogRedirection silence([](auto...) {});
    {
        const FullDisk full(300'000);  // not enough for all accounts
        EXPECT_THROW(Restart(), std::runtime_error);
    }
    Restart();
    EXPECT_EQ(State().userdata().userid(), id);
    EXPECT_EQ(Database(file).Run("SELECT count(*) FROM account").Int(0), players);
}

// A repair that fails while the backend runs must not leave an incomplete database that calls use, or that
// replaces the copy at the end.
TEST_F(StoredAccounts, AreRepairedLaterIfTheDiskIsFull) {
    const std::string id = State().userdata().userid();
    const LogRedirection silence([](auto...) {});
    for (const bool restarts : {false, true}) {
        DamageStates();
        {
            const FullDisk full(100'000);  // not enough for the tables
            EXPECT_THROW(State(), std::runtime_error);
        }
        if (restarts) Restart();
        EXPECT_EQ(State().userdata().userid(), id) << "restarts: " << restarts;
    }
}

// A repair first moves the damaged database aside. In this test, the backend was killed when it had moved the
// main file, but not yet the write-ahead log.
TEST_F(StoredAccounts, KeepTheLatestChangesIfARepairIsInterrupted) {
    dispatcher.reset();
    std::string mainFile, log;
    {
        Database store(file);
        store.Run("INSERT INTO purchase VALUES ('kim', 'gems', 0)");
        mainFile = ReadFile(file);
        log = ReadFile(file + "-wal");
    }
    for (const char* suffix : {"", ".copy"}) DeleteFile(file + suffix);
    ReplaceFile(file + ".repair", mainFile);
    ReplaceFile(file + "-wal", log);
    const LogRedirection silence([](auto...) {});
    Database repaired(file);
    EXPECT_EQ(repaired.Run("SELECT count(*) FROM purchase").Int(0), 1);
}

// Two games use the same data folder, and the backend of one has repaired the database.
TEST_F(StoredAccounts, KeepChangesAfterARepairByAnotherBackend) {
    const LogRedirection silence([](auto...) {});
    std::filesystem::rename(file, file + ".repair");  // the other backend continues this repair
    { const Database other(file); }
    const int livesLeft = Respawn("after the repair");
    Restart();
    EXPECT_EQ(State().dailypuzzlelifecount(), livesLeft);
}

// The same, but this backend handles no more calls before it stops. So it still has the old file open.
TEST_F(StoredAccounts, KeepTheCopyThatAnotherBackendHasMadeAfterARepair) {
    const LogRedirection silence([](auto...) {});
    std::filesystem::rename(file, file + ".repair");
    Database(file).Run("INSERT INTO purchase VALUES ('kim', 'gems', 0)");
    dispatcher.reset();
    EXPECT_EQ(Database(file + ".copy").Run("SELECT count(*) FROM purchase").Int(0), 1);
}

// The other backend repairs the database while this one is changing it.
TEST_F(StoredAccounts, KeepTheChangeThatIsBeingMadeDuringARepair) {
    dispatcher.reset();
    const LogRedirection silence([](auto...) {});
    Database store(file);
    Database::Transaction change(store);
    store.Run("INSERT INTO purchase VALUES ('kim', 'gems', 0)");
    std::filesystem::rename(file, file + ".repair");
    std::thread repair([this] { const Database other(file); });
    std::this_thread::sleep_for(std::chrono::milliseconds(500));
    change.Commit();
    repair.join();
    EXPECT_EQ(Database(file).Run("SELECT count(*) FROM purchase").Int(0), 1);
    EXPECT_THROW(Database::Transaction{store}, Database::Damaged);
}

TEST_F(StoredAccounts, DontChangeWhileTheDiskIsFull) {
    const int livesLeft = Respawn("before");
    {
        const FullDisk full(std::filesystem::file_size(file + "-wal"));
        EXPECT_THROW(Respawn("full"), std::runtime_error);
        EXPECT_EQ(State().dailypuzzlelifecount(), livesLeft);
    }
    EXPECT_EQ(Respawn("full"), livesLeft - 1);
    Restart();
    EXPECT_EQ(State().dailypuzzlelifecount(), livesLeft - 1);
}

// SQLite appends changes to the write-ahead log, which must not grow without limit while clients keep
// writing.
TEST_F(StoredAccounts, KeepTheWriteAheadLogSmall) {
    dispatcher.reset();
    Database store(file);
    for (int i = 0; i < 10'000; ++i)
        store.Run("UPDATE account SET state = ?", Blob{std::string(20'000, char(i))});
    EXPECT_LT(std::filesystem::file_size(file + "-wal"), 100'000'000u)
        << "the log must not contain all 200 MB of changes";
}

// An old file lacks some tables, and its accounts lack data that was added later, such as missions and
// letters.
TEST_F(StoredAccounts, OfOldFilesGetNewTablesAndFields) {
    dispatcher.reset();
    {
        Database store(file);
        for (const char* sql :
            {"DROP TABLE map", "DROP TABLE mark", "DROP TABLE purchase", "DROP TABLE party"})
            store.Run(sql);
        Commons::UserState old;
        old.mutable_userdata()->set_userid(store.Run("SELECT id FROM account").Text(0));
        old.mutable_userdata()->set_runnertag("Kim#0001");
        old.mutable_userdata()->set_gold(700);
        store.Run("UPDATE account SET state = ?", Blob{old.SerializeAsString()});
    }
    Restart();
    const Commons::UserState state = State();
    EXPECT_EQ(state.userdata().runnertag(), "Kim#0001");
    EXPECT_EQ(state.userdata().gold(), 700);
    EXPECT_GE(state.heroes_size(), 1);
    EXPECT_EQ(state.dailymissions_size(), 5);
    EXPECT_GE(state.mailbox_size(), 1);
    Frontend::SaveMapRequest request;
    request.set_mapname("Attic");
    request.set_mapmode("Main");
    dispatcher->Handle({Calls::Map::SaveMap.Path, token, request.SerializeAsString(), ""});
}

// Turns the file into the old format, in which each account had one device and contained its secret. Also
// adds accounts, so that converting the file again takes a while.
void ConvertToOldFormat(const std::string& file, int addedAccounts) {
    Database store(file);
    Database::Transaction transaction(store);
    for (const char* sql :
        {
            R"(CREATE TABLE old (number INTEGER PRIMARY KEY, id TEXT NOT NULL UNIQUE, secret BLOB NOT NULL UNIQUE,
                tag TEXT NOT NULL DEFAULT '', state BLOB NOT NULL DEFAULT x'') STRICT)",
            "INSERT INTO old SELECT number, id, secret, tag, state FROM account JOIN machine ON id = owner",
            "DROP TABLE account",
            "DROP TABLE machine",
            "DROP TABLE link",
            "ALTER TABLE old RENAME TO account",
            "CREATE INDEX tagged ON account (tag)",
        })
        store.Run(sql);
    for (int i = 0; i < addedAccounts; ++i) {
        const std::string number = std::to_string(i);
        store.Run("INSERT INTO account SELECT NULL, id || ?, ?, tag, state FROM account LIMIT 1", number,
            Blob{HashOf(number)});
    }
    transaction.Commit();
}

// In the old format, the table `account` contains the secrets with which devices sign in.
TEST_F(StoredAccounts, KeepTheirDevicesWhenPagesOfAFileInTheOldFormatAreDamaged) {
    constexpr size_t pageSize = 4096;
    const std::string id = State().userdata().userid();
    dispatcher.reset();
    ConvertToOldFormat(file, 3000);
    DeleteFile(file + ".copy");
    const std::string intact = ReadFile(file);
    std::string damaged = intact;
    for (const std::string number : {"1500", "1505", "1510", "1515", "1520"}) {
        const size_t account = intact.find(id + number + HashOf(number));
        ASSERT_NE(account, intact.npos);
        damaged.replace(account / pageSize * pageSize, pageSize, pageSize, '?');
    }
    ReplaceFile(file, damaged);
    const LogRedirection silence([](auto...) {});
    Database repaired(file);
    EXPECT_GT(repaired.Run("SELECT count(*) FROM account JOIN machine ON id = owner").Int(0), 2'900);
}

// The conversion may be killed at any time. Afterwards the file must be in the old or the new format, and
// complete.
TEST_F(StoredAccounts, AreConvertedFromFilesWithOneDevicePerAccount) {
    constexpr int addedAccounts = 3000;
    const std::string id = State().userdata().userid(), otherId = SignIn("Lee").userid();
    dispatcher.reset();
    ConvertToOldFormat(file, addedAccounts);
    const auto isOld = [this] {
        sqlite3* opened = nullptr;
        sqlite3_open(file.c_str(), &opened);
        const int result = sqlite3_exec(opened, "SELECT secret FROM account", nullptr, nullptr, nullptr);
        sqlite3_close(opened);
        return result == SQLITE_OK;
    };
    int killed = 0;
    for (; isOld(); ++killed) {
        const pid_t process = fork();
        if (process == 0) {
            const Database store(file);
            _exit(0);
        }
        usleep(useconds_t(killed * 7000));  // each attempt gets more time
        kill(process, SIGKILL);
        waitpid(process, nullptr, 0);
    }
    EXPECT_GT(killed, 3) << "the conversion must have been interrupted several times";
    Restart();
    EXPECT_EQ(State().userdata().userid(), id);
    EXPECT_EQ(SignIn("Lee").userid(), otherId);
    dispatcher.reset();
    Database store(file);
    EXPECT_EQ(store.Run("SELECT count(*) FROM account JOIN machine ON id = owner").Int(0), addedAccounts + 2);
    const auto owner = store.Run("SELECT owner FROM machine WHERE secret = ?", Blob{HashOf("1234")});
    EXPECT_EQ(owner.Text(0), id + "1234");
}

TEST_F(StoredAccounts, AreRestoredFromCopiesInTheOldFormat) {
    const std::string id = State().userdata().userid();
    dispatcher.reset();
    ConvertToOldFormat(file, 0);
    std::filesystem::rename(file, file + ".copy");
    const LogRedirection silence([](auto...) {});
    Restart();
    EXPECT_EQ(State().userdata().userid(), id);
}

TEST_F(StoredAccounts, AreNotRestoredAfterTheyWereDeleted) {
    const std::string id = State().userdata().userid();
    const CallDispatcher::Call remove{Calls::UserData::DeleteUser.Path, token, "", "delete"};
    dispatcher->Handle(remove);
    EXPECT_NO_THROW(dispatcher->Handle(remove));  // the client got no response and repeats the call
    EXPECT_THROW(State(), Refusal);
    Restart();
    EXPECT_NE(State().userdata().userid(), id);
}

// Deleting an account also deletes the copy. Until there is a new copy, a power cut could lose all accounts.
TEST_F(StoredAccounts, HaveANewCopySoonAfterAnAccountWasDeleted) {
    const std::string id = State().userdata().userid(), otherId = SignIn("Lee").userid();
    dispatcher->Handle({Calls::UserData::DeleteUser.Path, token, "", "delete"});
    for (int i = 0; i < 500 && !FileExists(file + ".copy"); ++i) usleep(10'000);
    const std::string copyToOpen = file + ".later";
    ReplaceFile(copyToOpen, ReadFile(file + ".copy"));
    Database copy(copyToOpen);
    EXPECT_TRUE(copy.Run("SELECT 1 FROM account WHERE id = ?", otherId));
    EXPECT_FALSE(copy.Run("SELECT 1 FROM account WHERE id = ?", id));
}

// If the game runs twice, both backends can end at the same moment.
TEST_F(StoredAccounts, CanBeCopiedByTwoBackendsAtOnce) {
    std::atomic<int> errors = 0;
    const LogRedirection capture([&errors](auto...) { ++errors; });
    {
        const auto copyOften = [this] {
            for (int i = 0; i < 20; ++i) const Database store(file);  // makes a copy at its beginning and end
        };
        const std::jthread one(copyOften), other(copyOften);
    }
    EXPECT_EQ(errors, 0);
}

TEST_F(StoredAccounts, GetAMissingCopyOnceTheDiskHasSpace) {
    dispatcher.reset();
    Database store(file);
    store.CopyRetryDelay = std::chrono::seconds(0);
    const auto commit = [&store] { Database::Transaction(store).Commit(); };
    std::atomic<int> errors = 0;
    const LogRedirection capture([&errors](auto...) { ++errors; });
    store.RenewCopy();
    {
        const FullDisk full(0);
        commit();
        for (int i = 0; i < 500 && errors == 0; ++i) usleep(10'000);
    }
    EXPECT_EQ(errors, 1) << "the first copy should fail";
    for (int i = 0; i < 500 && !FileExists(file + ".copy"); ++i) {
        commit();
        usleep(10'000);
    }
    EXPECT_TRUE(FileExists(file + ".copy"));
}

// A copy that was begun before an account was deleted may still contain the account.
TEST_F(StoredAccounts, AreNotCopiedAfterTheyWereDeleted) {
    dispatcher.reset();
    Database store(file);
    const std::string longText(10'000'000, 'x');  // so that the copy takes a while
    store.Run("INSERT INTO purchase VALUES (?, 'gems', 0)", longText);
    const std::string unfinishedCopy = file + ".copy.new";
    store.RenewCopy();
    Database::Transaction(store).Commit();  // begins a copy
    for (int i = 0; i < 1000 && !FileExists(unfinishedCopy); ++i) usleep(1000);
    store.RenewCopy();
    EXPECT_FALSE(FileExists(unfinishedCopy));
    EXPECT_FALSE(FileExists(file + ".copy"));
}

}  // namespace
}  // namespace Orvanta::Backend

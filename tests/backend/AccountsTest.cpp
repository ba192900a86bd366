#include "server/CallDispatcher.h"

#include <gtest/gtest.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/wait.h>

#include <algorithm>
#include <csignal>
#include <filesystem>
#include <functional>
#include <optional>
#include <thread>

#include "calls/Identity.h"
#include "calls/Map.h"
#include "calls/Puzzle.h"
#include "calls/Reward.h"
#include "calls/Sync.h"
#include "calls/UserData.h"
#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/progression/TutorialStep.h"
#include "store/Account.h"
#include "support/FreshFolder.h"

namespace Orvanta::Backend {
namespace {

const std::string secret(32, 'x');

class StoredAccounts : public testing::Test {
protected:
    const std::string file = FreshFolder() + "/accounts.db";
    std::optional<CallDispatcher> accounts;
    std::string token;

    StoredAccounts() { Restart(); }

    void Restart() {
        accounts.reset();
        accounts.emplace(file, std::chrono::hours(1));
        token = SignIn().token();
    }
    identity::SignInResponse SignIn(const std::string& name = "") {
        identity::SignInRequest request;
        request.set_secret(name + secret);
        identity::SignInResponse response;
        response.ParseFromString(
            accounts->Handle({Calls::Identity::SignIn.Path, "", request.SerializeAsString(), ""}));
        return response;
    }
    Commons::UserState State() {
        Frontend::SyncResponse response;
        response.ParseFromString(accounts->Handle({Calls::Sync::Sync.Path, token, "", ""}));
        return response.userstate();
    }

    // Uses a life and returns how many are left.
    int Respawn(const std::string& callId) {
        Frontend::PuzzleRespawnRequest request;
        request.set_matchtype("DailyPuzzle");
        Frontend::PuzzleRespawnResponse response;
        response.ParseFromString(accounts->Handle(
            {Calls::Puzzle::PuzzleRespawn.Path, token, request.SerializeAsString(), callId}));
        return response.userstate().dailypuzzlelifecount();
    }
};

// A client that gets no response repeats the call with the same id. Two different respawns have equal
// requests, so only the id tells them apart.
TEST_F(StoredAccounts, AreChargedOnceForRepeatedCalls) {
    const int left = Respawn("first");
    EXPECT_EQ(Respawn("first"), left);
    EXPECT_EQ(Respawn("second"), left - 1);
    EXPECT_EQ(Respawn("first"), left) << "the first call must not be charged again after another call";
    Restart();
    EXPECT_EQ(Respawn("second"), left - 1) << "a repeated call must not be charged again after a restart";
    EXPECT_EQ(Respawn("third"), left - 2);
    const CallDispatcher::Call other{Calls::Sync::Sync.Path, token, "", "third"};
    Frontend::SyncResponse state;
    state.ParseFromString(accounts->Handle(other));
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
    accounts->Handle({Calls::Reward::ClaimRewards.Path, token, seen.SerializeAsString(), "seen"});
    EXPECT_EQ(State().claimabletasks().at("tu_powerups"), -1);
    EXPECT_EQ(unseen(State()), steps - 1);
}

// The test damages each page of the file in turn, and then all but the first two.
TEST_F(StoredAccounts, SurviveDamagedPages) {
    constexpr size_t page = 4096;
    const std::string id = State().userdata().userid();
    const int lives = Respawn("before");
    accounts.reset();
    const std::string good = ReadFile(file);
    ASSERT_GT(good.size(), 10 * page);
    std::string log;
    const LogSink before = ReplaceConsoleLog([&log](LogLevel, std::string_view text) { log += text; });
    for (size_t at = 0; at <= good.size(); at += page) {
        const bool isLast = at == good.size();
        std::string damaged = good;
        damaged.replace(isLast ? 2 * page : at, isLast ? good.size() - 2 * page : page, page, '?');
        damaged.resize(good.size(), '?');
        ReplaceFile(file, damaged);
        log.clear();
        Restart();
        EXPECT_EQ(State().userdata().userid(), id) << at / page;
        EXPECT_EQ(State().dailypuzzlelifecount(), lives) << at / page;
        if (isLast) {
            EXPECT_NE(log.find("Repaired "), log.npos) << log;
            EXPECT_EQ(ReadFile(file + ".damaged"), damaged);
        }
        accounts.reset();
    }
    ReplaceConsoleLog(before);
}

// The file has no copy yet.
TEST_F(StoredAccounts, AreReplacedIfFileAndCopyAreUnreadable) {
    accounts.reset();
    DeleteFile(file + ".copy");
    ReplaceFile(file, std::string(5000, '?'));  // as after a crash of the machine
    Restart();
    EXPECT_FALSE(token.empty());
}

// After a power cut the file can be empty, have tables without rows, or be missing.
TEST_F(StoredAccounts, AreRestoredFromTheCopyWhenTheirFileIsLost) {
    const std::string id = State().userdata().userid();
    std::string copy;
    const LogSink before = ReplaceConsoleLog([](auto...) {});
    const std::function<void()> cases[] = {
        [&] { ReplaceFile(file, ""); },
        [&] {
            Database(file).Run("DELETE FROM account");
            ReplaceFile(file + ".copy", copy);
        },
        [&] { DeleteFile(file); },
    };
    for (const auto& lose : cases) {
        accounts.reset();
        copy = ReadFile(file + ".copy");
        lose();
        Restart();
        EXPECT_EQ(State().userdata().userid(), id) << &lose - cases;
    }
    ReplaceConsoleLog(before);
}

// The file is damaged while the backend runs.
TEST_F(StoredAccounts, AreRepairedBetweenTwoCalls) {
    const std::string id = State().userdata().userid();
    {
        Database other(file);
        other.Run("UPDATE account SET state = x'ffff'");
    }
    EXPECT_EQ(State().userdata().userid(), id);
}

// If the game runs twice, each process has its own backend, and both use the same file.
TEST_F(StoredAccounts, CanBeUsedByTwoBackendsAtOnce) {
    constexpr int calls = 100;
    CallDispatcher other(file, std::chrono::hours(1));
    const auto name = [this](CallDispatcher& program, int i) {
        Frontend::SaveMapRequest request;
        request.set_mapname(Format("{0} {1}", &program == &*accounts, i));
        request.set_mapmode("Main");
        program.Handle({Calls::Map::SaveMap.Path, token, request.SerializeAsString(), ""});
        Frontend::PostSingleModeRecordRequest run;
        run.set_docid("Prologue-01");
        run.set_matchtype("Stage");
        run.set_score(-1);
        program.Handle({Calls::Map::PostSingleModeRecord.Path, token, run.SerializeAsString(), ""});
    };
    std::thread thread([&] {
        for (int i = 0; i < calls; ++i) name(other, i);
    });
    for (int i = 0; i < calls; ++i) name(*accounts, i);
    thread.join();
    EXPECT_EQ(State().stageattemptcount(), 2 * calls);

    const int left = Respawn("lost");
    accounts.emplace(file, std::chrono::hours(1));  // the client repeats the call to another backend
    EXPECT_EQ(Respawn("lost"), left);
}

// While a FullDisk exists, no file can grow beyond the given size.
class FullDisk {
public:
    explicit FullDisk(size_t bytes) {
        getrlimit(RLIMIT_FSIZE, &_whole);
        const rlimit full{bytes, _whole.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &_whole);
        signal(SIGXFSZ, _before);
    }

private:
    rlimit _whole{};
    const sighandler_t _before = signal(SIGXFSZ, SIG_IGN);
};

// A repair that fails halfway must not replace the file with the part that it has read.
TEST_F(StoredAccounts, SurviveAnInterruptedRepair) {
    constexpr int players = 300;
    const std::string id = State().userdata().userid();
    accounts.reset();
    {
        Database store(file);
        for (int i = 0; i < players; ++i)
            store.Run("INSERT INTO account SELECT NULL, id || ?1, tag, state FROM account LIMIT 1", i);
        store.Run("UPDATE account SET state = x'ffff' WHERE number = 2");
    }
    DeleteFile(file + ".copy");
    const LogSink before = ReplaceConsoleLog([](auto...) {});
    {
        const FullDisk full(300'000);
        EXPECT_THROW(Restart(), std::runtime_error);
    }
    Restart();
    ReplaceConsoleLog(before);
    EXPECT_EQ(State().userdata().userid(), id);
    EXPECT_EQ(Database(file).Run("SELECT count(*) FROM account").Int(0), players);
}

TEST_F(StoredAccounts, DontChangeWhileTheDiskIsFull) {
    const int left = Respawn("before");
    {
        const FullDisk full(std::filesystem::file_size(file + "-wal"));
        EXPECT_THROW(Respawn("full"), std::runtime_error);
        EXPECT_EQ(State().dailypuzzlelifecount(), left);
    }
    EXPECT_EQ(Respawn("full"), left - 1);
    Restart();
    EXPECT_EQ(State().dailypuzzlelifecount(), left - 1);
}

// SQLite appends changes to the write-ahead log, which must not grow without limit while clients keep
// writing.
TEST_F(StoredAccounts, KeepTheWriteAheadLogSmall) {
    accounts.reset();
    Database store(file);
    for (int i = 0; i < 10'000; ++i)
        store.Run("UPDATE account SET state = ?", Blob{std::string(20'000, char(i))});
    EXPECT_LT(std::filesystem::file_size(file + "-wal"), 100'000'000u)
        << "the log must not contain all 200 MB of changes";
}

// An old file lacks the tables for maps and parties, and its accounts lack letters.
TEST_F(StoredAccounts, OfOldFilesGetNewTablesAndFields) {
    accounts.reset();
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
    accounts->Handle({Calls::Map::SaveMap.Path, token, request.SerializeAsString(), ""});
}

// Turns the file into the old format, in which each account had one device and contained its secret.
void MakeOld(const std::string& file, int players) {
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
    for (int i = 0; i < players; ++i)
        store.Run(
            "INSERT INTO account SELECT NULL, id || ?1, CAST(?1 AS BLOB), tag, state FROM account LIMIT 1",
            std::to_string(i));
    transaction.Commit();
}

// The conversion may be killed at any time. Afterwards the file must be in the old or the new format, and
// complete.
TEST_F(StoredAccounts, AreConvertedFromFilesWithOneDevicePerAccount) {
    constexpr int players = 3000;
    const std::string id = State().userdata().userid(), other = SignIn("Lee").userid();
    accounts.reset();
    MakeOld(file, players);
    const auto isOld = [this] {
        sqlite3* opened = nullptr;
        sqlite3_open(file.c_str(), &opened);
        const int known = sqlite3_exec(opened, "SELECT secret FROM account", nullptr, nullptr, nullptr);
        sqlite3_close(opened);
        return known == SQLITE_OK;
    };
    int killed = 0;
    for (; isOld(); ++killed) {
        const pid_t program = fork();
        if (program == 0) {
            const Database store(file);
            _exit(0);
        }
        usleep(useconds_t(killed * 7000));
        kill(program, SIGKILL);
        waitpid(program, nullptr, 0);
    }
    EXPECT_GT(killed, 3);
    Restart();
    EXPECT_EQ(State().userdata().userid(), id);
    EXPECT_EQ(SignIn("Lee").userid(), other);
    accounts.reset();
    Database store(file);
    EXPECT_EQ(store.Run("SELECT count(*) FROM account JOIN machine ON id = owner").Int(0), players + 2);
    EXPECT_EQ(
        store.Run("SELECT id FROM account JOIN machine ON id = owner WHERE secret = ?", Blob{"1234"}).Text(0),
        id + "1234");
}

TEST_F(StoredAccounts, AreRestoredFromCopiesInTheOldFormat) {
    const std::string id = State().userdata().userid();
    accounts.reset();
    MakeOld(file, 0);
    std::filesystem::rename(file, file + ".copy");
    const LogSink before = ReplaceConsoleLog([](auto...) {});
    Restart();
    ReplaceConsoleLog(before);
    EXPECT_EQ(State().userdata().userid(), id);
}

TEST_F(StoredAccounts, AreNotRestoredAfterTheyWereDeleted) {
    const std::string id = State().userdata().userid();
    const CallDispatcher::Call remove{Calls::UserData::DeleteUser.Path, token, "", "delete"};
    accounts->Handle(remove);
    EXPECT_NO_THROW(accounts->Handle(remove));  // the client got no response and repeats the call
    EXPECT_THROW(State(), Refusal);
    Restart();
    EXPECT_NE(State().userdata().userid(), id);
}

// The backend must make a new copy soon after an account is deleted, in case of a power cut.
TEST_F(StoredAccounts, HaveANewCopyAfterOneWasDeleted) {
    const std::string id = State().userdata().userid(), other = SignIn("Lee").userid();
    accounts->Handle({Calls::UserData::DeleteUser.Path, token, "", "delete"});
    for (int i = 0; i < 500 && !FileExists(file + ".copy"); ++i) usleep(10'000);
    const std::string copy = file + ".later";
    ReplaceFile(copy, ReadFile(file + ".copy"));
    Database saved(copy);
    EXPECT_TRUE(saved.Run("SELECT 1 FROM account WHERE id = ?", other));
    EXPECT_FALSE(saved.Run("SELECT 1 FROM account WHERE id = ?", id));
}

}  // namespace
}  // namespace Orvanta::Backend

/*
 * Fills databases with generated accounts, maps, records and likes, and measures single calls on
 * them without a network. Requests are serialized and handed straight to the dispatcher, so the
 * cost of parsing and of the messages is included. Each benchmark is a small function that makes
 * one call, chosen by a running number, and Measure repeats it on crowds of three sizes. The
 * crowds are built when first needed and then shared, so what one benchmark writes is there for
 * those after it. Registration happens while global variables are initialized.
 */
#include <benchmark/benchmark.h>

#include <ctime>
#include <filesystem>
#include <map>
#include <optional>

#include "calls/Friend.h"
#include "calls/Identity.h"
#include "calls/Leaderboard.h"
#include "calls/Map.h"
#include "calls/Rankings.h"
#include "calls/Sync.h"
#include "core/Random.h"
#include "core/Text.h"
#include "server/CallDispatcher.h"
#include "store/Database.h"
#include "store/Secrets.h"

// Measures the CPU time of calls at a backend with very many accounts, and as many published maps. Calls are
// handled one at a time, so a call that reads all accounts would delay all clients. The goal is that 99 % of
// the calls take less than 5 ms, however many accounts there are.
//
//     CrowdSearch ...    200=0.2  10000=0.2 100000=0.3      (the 99th percentile in ms for each number of accounts)

namespace Orvanta::Backend {
namespace {

// Calls take turns among this many signed-in players, so with 500 calls each caller has five turns
// if the running number selects it.
constexpr int CallerCount = 100;
constexpr int MapsPerBuilder = 20;  // published maps of each player who builds maps

// Filling the database and signing in both use this function, which is how a generated account is
// found again by its secret.
std::string SecretOf(int player) {
    return Format("player {0}", player) + std::string(32, '.');
}
std::string IdOf(int player) {
    return std::string(20, 'k') + Format("{0:D8}", player);  // as long as real ids
}

// A database with many accounts, in the format of the first version of the game.
class Crowd {
public:
    // The order matters. The first opening creates the tables that Fill writes to and delivers the
    // state of a new account as a template. The second one then finds a filled database in the old
    // format. Files left by an earlier run are removed first, because their rows would clash with
    // the new ones.
    explicit Crowd(int size)
        : _folder(std::filesystem::temp_directory_path() / Format("orvanta-crowd-{0}", size)) {
        std::filesystem::remove_all(_folder);
        std::filesystem::create_directories(_folder);
        const std::string file = _folder / "accounts.db";
        const Commons::UserState newcomer = NewAccount(file);
        Fill(file, newcomer, size);
        Open(file);
        // Picks players who own maps: 0, 20, 40 and so on. In the crowd of 200 this wraps around
        // after ten, so there ten accounts share the hundred tokens.
        for (int i = 0; i < CallerCount; ++i) _tokens.push_back(SignIn(i * MapsPerBuilder % size));
        // The open database stays usable, and is gone even if the program crashes.
        std::filesystem::remove_all(_folder);
    }

    std::string SignIn(int player) {
        identity::SignInRequest request;
        request.set_secret(SecretOf(player));
        identity::SignInResponse response;
        response.ParseFromString(
            _dispatcher->Handle({Calls::Identity::SignIn.Path, "", request.SerializeAsString(), ""}));
        return response.token();
    }
    template <class Request, class Response>
    Response Call(UnaryCall<Request, Response> call, const Request& request, int caller) {
        Response response;
        // Each call gets a new call number, so that no call looks like a repetition of an earlier
        // one.
        response.ParseFromString(_dispatcher->Handle({call.Path, _tokens[size_t(caller % CallerCount)],
            request.SerializeAsString(), std::to_string(++_calls)}));
        return response;
    }

private:
    void Open(const std::string& file) { _dispatcher.emplace(file, std::chrono::hours(10)); }

    Commons::UserState NewAccount(const std::string& file) {
        Open(file);
        // Player -1 is outside the generated range, so its account does not collide with one from
        // Fill. The token goes into the list because Call looks it up there.
        _tokens = {SignIn(-1)};
        const auto answer = Call(Calls::Sync::Sync, {}, 0);
        // Closes the database before Fill opens the same file. The list is emptied as well, so
        // that the first real caller gets index 0.
        _dispatcher.reset();
        _tokens.clear();
        return answer.userstate();
    }

    // The state is passed by value and reused for all accounts: the loop overwrites the fields
    // that differ, and the others stay as in the template.
    static void Fill(const std::string& file, Commons::UserState player, int size) {
        constexpr const char* words[] = {"Rope", "Garden", "Harbour", "Secret", "Tower", "Night", "Cloud",
            "비밀", "정원", "Bridge", "Kim", "Lea", "Wild", "River", "Attic", "Old"};
        // A fixed seed, so that runs can be compared.
        Random random(1);
        const auto name = [&](int i) {
            return Format("{0} {1} {2}", random.Pick(words), random.Pick(words), i % 1000);
        };
        Database store(file);
        // One transaction for all rows. Each account takes nine inserts, so 100,000 accounts need
        // 900,000, and committing each on its own would be far slower.
        Database::Transaction transaction(store);
        for (int i = 0; i < size; ++i) {
            const std::string id = IdOf(i), tag = Format("{0}#{1:D4}", name(i), i);
            Commons::UserData& owner = *player.mutable_userdata();
            owner.set_userid(id);
            owner.set_runnertag(tag);
            owner.set_ranked(true);
            owner.set_mmr(random.Float(0, 100));
            player.set_challengeeasyhighestscore(random.Int(1, 40));
            store.Run("INSERT INTO account (id, tag, state) VALUES (?, ?, ?)", id, tag,
                Blob{player.SerializeAsString()});
            // Stores the hash of the secret, not the secret itself, as the key that leads to the
            // account.
            store.Run("INSERT INTO machine VALUES (?, ?)", Blob{HashOf(SecretOf(i))}, id);

            // Rounds down to the builder: players 40 to 59 each add one map, and all twenty belong
            // to player 40. The number at the end of the name keeps the maps of a builder distinct
            // even when the random words repeat.
            const std::string creator = IdOf(i / MapsPerBuilder * MapsPerBuilder),
                              built = name(i) + Format(".{0}", i);
            const std::string map = Format("{0}-{1}", creator, built);
            // The number ?5 is used three times, so five values fill seven columns. It grows by
            // one with each map. Every third map is a "Main" map.
            store.Run("INSERT INTO map VALUES (?1, ?2, ?3, ?4, ?5, ?5, ?5)", map, creator, built,
                i % 3 ? "TimeAttack" : "Main", 1'700'000'000 + i);
            // Each player has a record and a like on one generated map and on the shared stage, so
            // the stage collects as many records as there are accounts. That is the hard case for
            // calls that rank or count them.
            for (const std::string& run : {map, std::string("Prologue-01")}) {
                store.Run(
                    "INSERT INTO record VALUES (?, ?, ?, 1, '1', '101', 1)", run, id, random.Float(20, 90));
                store.Run("INSERT INTO mark VALUES (?, 'Like', ?)", run, id);
                // The generated map gets a new row here, while the shared stage has one row whose
                // counter rises with each further player.
                store.Run(
                    "INSERT INTO attempts VALUES (?, 1, 1) ON CONFLICT DO UPDATE SET begun = begun + 1", run);
            }
        }
        // Marks the file as the oldest format, so that the next opening treats it as such.
        store.Run("PRAGMA user_version = 0");
        transaction.Commit();
    }

    const std::filesystem::path _folder;
    std::optional<CallDispatcher> _dispatcher;
    std::vector<std::string> _tokens;
    int _calls = 0;
};

// Counts just the time this thread spends on a processor, in milliseconds. Waiting for the disk or
// for other programs does not disturb the result, but work done on another thread would be missed.
double ProcessorTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

using Work = void (*)(Crowd&, int number);

void Measure(benchmark::State& state, Work work) {
    // Kept for all benchmarks, because creating one takes longer than measuring.
    static auto& crowds = *new std::map<int, Crowd>;
    constexpr size_t times = 500;
    for (auto _ : state)
        for (const int size : {200, 10'000, 100'000}) {
            // Builds the crowd if this size is not there yet. That happens before the clock of the
            // first call starts. Entries of a std::map do not move, so the reference stays valid.
            Crowd& crowd = crowds.try_emplace(size, size).first->second;
            std::vector<double> all;
            for (size_t i = 0; i < times; ++i) {
                const double start = ProcessorTime();
                work(crowd, int(i));
                all.push_back(ProcessorTime() - start);
            }
            std::ranges::sort(all);
            const std::string players = std::to_string(size);
            // Index 495 of the 500 sorted times, so four calls may be slower. The padding to six
            // characters makes the counters, which are sorted by name, appear in the order of
            // their sizes.
            state.counters[std::string(6 - players.size(), ' ') + players] = all[times * 99 / 100];
        }
}

void Add(const char* name, Work work) {
    // One iteration is enough, because Measure repeats the work itself.
    benchmark::RegisterBenchmark(name, Measure, work)->Iterations(1)->Unit(benchmark::kSecond);
}

void Run(Crowd& crowd, int number) {
    Frontend::PostSingleModeRecordRequest run;
    run.set_docid("Prologue-01");
    run.set_matchtype("Stage");
    run.set_score(30);
    crowd.Call(Calls::Map::PostSingleModeRecord, run, number);
}
// Even numbers sort by name upwards, odd ones by likes downwards. Every third call asks for one
// mode, so the combinations repeat after six calls.
void ListMaps(Crowd& crowd, int number) {
    Frontend::ListCommunityMapsRequest request;
    request.set_sortby(number % 2 ? "likes" : "name");
    request.set_sortdesc(number % 2);
    request.set_mapmode(number % 3 ? "" : "Main");
    benchmark::DoNotOptimize(crowd.Call(Calls::Map::ListCommunityMaps, request, number).maps_size());
}
// Mixes very short texts, which match many names, with longer and Korean ones. Every fourth call
// searches by creator. Four and five have no common factor, so each text is used with both
// criteria.
void Search(Crowd& crowd, int number) {
    constexpr const char* texts[] = {"g", "gar", "rden", "정", "secret tower 1"};
    Frontend::SearchMapRequest request;
    request.set_criteria(number % 4 ? Frontend::MAP_NAME : Frontend::CREATOR_TAG);
    request.set_value(texts[size_t(number) % std::size(texts)]);
    crowd.Call(Calls::Map::SearchMap, request, number);
}
// Halving the number gives two calls in a row to the same caller, first an unlike and then a like.
// When the caller's turn comes again 200 calls later, there is a like to take back.
void Like(Crowd& crowd, int number) {
    Frontend::UserMapActionRequest request;
    request.set_creatorid("Orvanta");
    request.set_mapname("Harbour");
    crowd.Call(number % 2 ? Calls::Map::LikeMap : Calls::Map::UnlikeMap, request, number / 2);
}
// Calls come in pairs: 6 saves "New 6" and 7 submits it, both as caller 3. The save has to come
// first, because the submission refers to the map by its name.
void Publish(Crowd& crowd, int number) {
    const std::string name = Format("New {0}", number / 2 * 2);
    if (number % 2) {
        Frontend::SubmitMapRequest request;
        request.set_mapname(name);
        crowd.Call(Calls::Map::SubmitMap, request, number / 2);
    } else {
        Frontend::SaveMapRequest request;
        request.set_mapname(name);
        request.set_mapmode("Main");
        crowd.Call(Calls::Map::SaveMap, request, number / 2);
    }
}
// Alternates between a single letter, which fits very many tags, and a narrower text of a word and
// a number.
void SearchPlayer(Crowd& crowd, int number) {
    Frontend::SearchRunnerRequest request;
    request.set_query(number % 2 ? "a" : "garden 7");
    crowd.Call(Calls::Friend::SearchRunner, request, number);
}
void Rank(Crowd& crowd, int number) {
    Frontend::GetRankingsRequest request;
    request.set_matchtype("ChallengeEasy");
    crowd.Call(Calls::Rankings::GetRankings, request, number);
}

// The value is not needed. Initializing the variable runs the registrations before main, and so
// before the benchmarks start.
const int all = [] {
    Add("CrowdSync", [](Crowd& crowd, int number) { crowd.Call(Calls::Sync::Sync, {}, number); });
    // Stays below 200, the size of the smallest crowd, so that the player exists in each of them.
    Add("CrowdSignIn", [](Crowd& crowd, int number) { crowd.SignIn(number % 200); });
    Add("CrowdRun", Run);
    Add("CrowdStages", [](Crowd& crowd, int number) { crowd.Call(Calls::Map::GetStages, {}, number); });
    Add("CrowdWorldWindow", ListMaps);
    Add("CrowdMyMaps", [](Crowd& crowd, int number) { crowd.Call(Calls::Map::ListMyMaps, {}, number); });
    Add("CrowdSearch", Search);
    Add("CrowdRandomMap", [](Crowd& crowd, int number) { crowd.Call(Calls::Map::GetRandomMap, {}, number); });
    Add("CrowdLike", Like);
    Add("CrowdPublish", Publish);
    Add("CrowdRatings",
        [](Crowd& crowd, int number) { crowd.Call(Calls::Leaderboard::GetMmrLeaderboard, {}, number); });
    Add("CrowdRank", Rank);
    Add("CrowdPlayerSearch", SearchPlayer);
    return 0;
}();

}  // namespace
}  // namespace Orvanta::Backend

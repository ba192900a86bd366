#include "Search.h"

#include <semaphore.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <csignal>
#include <ctime>
#include <iterator>
#include <limits>
#include <stdexcept>
#include <unordered_map>
#include <unordered_set>

#include "Targets.h"
#include "core/Log.h"
#include "core/Text.h"

// Everything counts in a run: platforms move, shots fly, switches have been pressed. So nothing is saved and brought back:
// what a player could do next is tried by copies of the whole process. Each plays a moment and says where that has brought
// it; the best and most different ones may go on.

namespace Orvanta {

namespace {

constexpr int Moment = 12;  // frames
constexpr Step Choices[]{
    {.Frames = Moment, .Direction = 1},
    {.Frames = Moment, .Direction = 1, .Jump = true},
    {.Frames = Moment, .Direction = 1, .Wire = true},
    {.Frames = Moment, .Direction = 1, .Parry = true},
    {.Frames = Moment, .Direction = 1, .Item = true},
    {.Frames = Moment, .Direction = 0},
    {.Frames = Moment, .Direction = -1},
    {.Frames = Moment, .Direction = -1, .Jump = true},
    {.Frames = Moment, .Direction = -1, .Wire = true},
};
constexpr int ChoiceCount = std::size(Choices);
constexpr size_t MostGoOn = 36;
constexpr int LongestRun = 600;  // moments

// The copies and their leader all see this memory.
struct Copy {
    bool IsMade;  // or the choice would have done nothing
    bool IsAtGoal, IsOut;
    Vector2 At;
    float Left;          // cells to run
    uint64_t Situation;  // the same for copies that have the same before them

    sem_t IsTold;
    Copy* Next;  // the first of those that it becomes, one for each choice; none is its end
};
struct Board {
    sem_t Reports;
    Copy First, Copies[2][MostGoOn * ChoiceCount];

    static Board& New() {
        void* memory = mmap(nullptr, sizeof(Board), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
        if (memory == MAP_FAILED) throw std::runtime_error("There is no memory for a search");
        Board& board = *new (memory) Board;
        sem_init(&board.Reports, 1, 0);
        sem_init(&board.First.IsTold, 1, 0);
        for (auto& half : board.Copies)
            for (Copy& copy : half) sem_init(&copy.IsTold, 1, 0);
        return board;
    }
};

// False if nobody has called for a minute: the search has ended in some other way.
bool WaitFor(sem_t& call) {
    timespec latest;
    clock_gettime(CLOCK_REALTIME, &latest);
    latest.tv_sec += 60;
    while (sem_timedwait(&call, &latest) != 0)
        if (errno != EINTR) return false;
    return true;
}

// ------------------------------------------------------------------------------------------ a copy

uint64_t SituationOf(const SoloRun& run, size_t targets, bool onWire) {
    const Vector2 place = run.Place(), velocity = run.Velocity();
    uint64_t situation = targets;
    for (const float value : {place.x, place.y, velocity.x / 5, velocity.y / 8, float(onWire)})
        situation = situation * 4099 + uint64_t(std::floor(value) + 2000);
    return situation;
}

[[noreturn]] void RunOn(const std::string& map, bool withCoins, Board& board) {
    SoloRun run(map);
    Targets targets(run, withCoins);
    Copy* self = &board.First;
    for (bool onWire = false;;) {
        targets.Update(run);
        self->IsMade = true;
        self->IsAtGoal = run.IsAtGoal() && targets.Count() == 1;
        self->IsOut = !self->IsAtGoal && (run.IsOut() || run.IsAtGoal());
        self->At = run.Place();
        self->Left = targets.Left(run.Place());
        self->Situation = SituationOf(run, targets.Count(), onWire);
        sem_post(&board.Reports);
        if (!WaitFor(self->IsTold) || !self->Next) _exit(0);

        int choice = 0;
        for (; choice < ChoiceCount; ++choice) {
            if (run.Matters(Choices[choice])) {
                if (fork() == 0) break;
            } else {
                self->Next[choice].IsMade = false;
                sem_post(&board.Reports);
            }
        }
        if (choice == ChoiceCount) _exit(0);
        self = self->Next + choice;
        onWire = Choices[choice].Wire;
        run.Play(Choices[choice]);
    }
}

// --------------------------------------------------------------------------------------- their leader

struct Tried {
    int Before;  // the one that it comes from
    int Choice;
};

Run RunTo(const std::vector<Tried>& all, int last) {
    Run run;
    for (int i = last; i > 0; i = all[size_t(i)].Before) run.push_back(Choices[all[size_t(i)].Choice]);
    std::ranges::reverse(run);
    return run;
}

}  // namespace

Run FindRun(const std::string& map, bool withCoins) {
    signal(SIGCHLD, SIG_IGN);  // nobody waits for them
    Board& board = Board::New();
    if (fork() == 0) try {
            RunOn(map, withCoins, board);
        } catch (...) {
            LogCurrentException(map);
            _exit(1);
        }

    struct Candidate {
        Copy* Self;
        int Number;
        float Score;
    };
    std::vector<Tried> all{{}};
    std::vector<Candidate> candidates{{&board.First, 0, 0}};
    std::unordered_map<uint64_t, int> visits;
    std::pair<float, Vector2> farthest{std::numeric_limits<float>::infinity(), {}};
    for (int moment = 0; moment < LongestRun && !candidates.empty(); ++moment) {
        for (size_t i = 0; i < candidates.size(); ++i)
            if (!WaitFor(board.Reports)) throw std::runtime_error(map + ": the search has ended too early");
        std::erase_if(candidates, [](const Candidate& each) { return !each.Self->IsMade; });
        for (Candidate& each : candidates) {
            each.Score = each.Self->Left + float(visits[each.Self->Situation]);
            if (each.Self->IsAtGoal) each.Score = -1;
            if (each.Self->IsOut) each.Score = 1e9f;
            else if (each.Self->Left < farthest.first) farthest = {each.Self->Left, each.Self->At};
        }
        std::ranges::stable_sort(candidates, {}, &Candidate::Score);
        const bool isDone = candidates[0].Self->IsAtGoal;

        std::vector<Candidate> next;
        std::unordered_set<uint64_t> situations;
        for (const Candidate& each : candidates) {
            const bool goesOn = !isDone && !each.Self->IsOut && situations.size() < MostGoOn &&
                                situations.insert(each.Self->Situation).second;
            each.Self->Next = goesOn ? &board.Copies[moment % 2][next.size()] : nullptr;
            if (goesOn) {
                ++visits[each.Self->Situation];
                for (int choice = 0; choice < ChoiceCount; ++choice) {
                    next.push_back({each.Self->Next + choice, int(all.size()), 0});
                    all.push_back({each.Number, choice});
                }
            }
            sem_post(&each.Self->IsTold);
        }
        if (isDone) return RunTo(all, candidates[0].Number);
        candidates = std::move(next);
    }
    throw std::runtime_error(Format("{0}: nobody gets farther than {1}", map, farthest.second));
}

}  // namespace Orvanta

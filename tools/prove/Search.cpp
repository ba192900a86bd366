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
#include <optional>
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
    {.Frames = Moment, .Direction = 1, .Jump = true},
    {.Frames = Moment, .Direction = 1, .Wire = true},
    {.Frames = Moment, .Direction = 1, .Parry = true},
    {.Frames = Moment, .Direction = 1, .Item = true},
    {.Frames = Moment, .Direction = 0},
    {.Frames = Moment, .Direction = -1},
    {.Frames = Moment, .Direction = -1, .Jump = true},
    {.Frames = Moment, .Direction = -1, .Wire = true},
    {.Frames = Moment, .Direction = 1},  // always does something
};
constexpr int ChoiceCount = std::size(Choices);
constexpr size_t MostGoOn = 40;
constexpr int MostInRegion = 3;

// The copies and their leader all see this memory.
struct Copy {
    bool IsMade;  // or the choice would have done nothing
    bool IsAtGoal, IsOut;
    Vector2 At;
    float Left;          // cells to run
    uint64_t Situation;  // the same for copies that have the same before them
    uint64_t Region;     // with many situations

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

uint64_t KeyOf(std::initializer_list<float> values) {
    uint64_t key = 0;
    for (const float value : values) key = key * 4099 + uint64_t(std::floor(value) + 2000);
    return key;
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
        const Vector2 at = run.Place(), velocity = run.Velocity();
        const float targetCount = float(targets.Count()), pressed = float(run.PressedGroups());
        self->Situation = KeyOf({targetCount, pressed, at.x, at.y, velocity.x / 5, velocity.y / 8, float(onWire)});
        self->Region = KeyOf({targetCount, pressed, at.x / 3, at.y / 3});
        sem_post(&board.Reports);
        if (!WaitFor(self->IsTold) || !self->Next) _exit(0);

        int choice = 0;
        for (; choice < ChoiceCount; ++choice) {
            if (run.Matters(Choices[choice])) {
                if (choice == ChoiceCount - 1 || fork() == 0) break;
            } else {
                self->Next[choice].IsMade = false;
                sem_post(&board.Reports);
            }
        }
        self = self->Next + choice;
        onWire = Choices[choice].Wire;
        run.Play(Choices[choice]);
    }
}

// --------------------------------------------------------------------------------------- their leader

class Search {
public:
    Search(const std::string& map, bool withCoins, size_t width) : _map(map), _width(width) {
        if (fork() == 0) try {
                RunOn(map, withCoins, _board);
            } catch (...) {
                LogCurrentException(map);
                _exit(1);
            }
    }
    ~Search() { munmap(&_board, sizeof(Board)); }

    std::optional<Run> Find() {
        for (int moment = 0; !_tried.empty() && moment < _lastProgress + Patience; ++moment) {
            HearReports(moment);
            if (!_tried.empty() && _tried[0].Self->IsAtGoal) {
                Run run = RunTo(_tried[0].Number);
                for (const Try& each : _tried) Tell(each, nullptr);
                return run;
            }
            GoOn(_board.Copies[moment % 2]);
        }
        for (const Try& each : _tried) Tell(each, nullptr);
        return std::nullopt;
    }
    Vector2 Farthest() const { return _farthest; }

private:
    static constexpr int Patience = 60;  // moments without progress

    struct Try {
        Copy* Self;
        int Number;  // in _all
        float Score = 0;
    };
    struct Choice {
        int Before;  // the one that it follows
        int Choice;
    };

    // Afterwards the best is the first.
    void HearReports(int moment) {
        for (size_t i = 0; i < _tried.size(); ++i)
            if (!WaitFor(_board.Reports)) throw std::runtime_error(_map + ": the search has ended too early");
        std::erase_if(_tried, [](const Try& each) { return !each.Self->IsMade; });
        for (Try& each : _tried) {
            const Copy& copy = *each.Self;
            // Where many have been already, there is hardly a way on.
            each.Score = copy.IsAtGoal ? -1 : copy.IsOut ? 1e9f : copy.Left + 0.3f * float(_visits[copy.Region]);
            if (copy.IsOut || copy.Left > _least - 0.5f) continue;
            _least = copy.Left;
            _farthest = copy.At;
            _lastProgress = moment;
            std::fprintf(stderr, "\r%5.0f cells left ", copy.Left);
        }
        std::ranges::stable_sort(_tried, {}, &Try::Score);
    }

    void GoOn(Copy* free) {
        std::vector<Try> next;
        std::unordered_set<uint64_t> situations;
        std::unordered_map<uint64_t, int> crowds;  // or all would follow those who are about to fall to their death
        for (const Try& each : _tried) {
            const bool goesOn = !each.Self->IsOut && situations.size() < _width &&
                                crowds[each.Self->Region] < MostInRegion &&
                                situations.insert(each.Self->Situation).second;
            if (goesOn) {
                ++_visits[each.Self->Region];
                ++crowds[each.Self->Region];
                for (int choice = 0; choice < ChoiceCount; ++choice) {
                    next.push_back({free + choice, int(_all.size())});
                    _all.push_back({each.Number, choice});
                }
            }
            Tell(each, goesOn ? free : nullptr);
            if (goesOn) free += ChoiceCount;
        }
        _tried = std::move(next);
    }

    static void Tell(const Try& each, Copy* next) {
        each.Self->Next = next;
        sem_post(&each.Self->IsTold);
    }

    Run RunTo(int last) const {
        Run run;
        for (int i = last; i > 0; i = _all[size_t(i)].Before) run.push_back(Choices[_all[size_t(i)].Choice]);
        std::ranges::reverse(run);
        return run;
    }

    const std::string _map;
    const size_t _width;  // how many go on from each moment
    Board& _board = Board::New();
    std::vector<Choice> _all{{}};
    std::vector<Try> _tried{{&_board.First, 0}};
    std::unordered_map<uint64_t, int> _visits;
    float _least = std::numeric_limits<float>::infinity();  // cells left
    Vector2 _farthest;
    int _lastProgress = 0;
};

}  // namespace

Run FindRun(const std::string& map, bool withCoins) {
    signal(SIGCHLD, SIG_IGN);  // nobody waits for them
    Vector2 farthest;
    for (const size_t width : {size_t(12), MostGoOn}) {
        Search search(map, withCoins, width);
        if (const std::optional<Run> run = search.Find()) return *run;
        farthest = search.Farthest();
    }
    throw std::runtime_error(Format("{0}: nobody gets farther than {1}", map, farthest));
}

}  // namespace Orvanta

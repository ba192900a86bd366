#include "Copies.h"

#include <sys/mman.h>
#include <unistd.h>

#include <cerrno>
#include <cmath>
#include <csignal>
#include <ctime>
#include <stdexcept>

#include "Targets.h"
#include "core/Log.h"

namespace Orvanta {

Board& Board::New() {
    void* memory = mmap(nullptr, sizeof(Board), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    if (memory == MAP_FAILED) throw std::runtime_error("Can't allocate shared memory for the search");
    Board& board = *new (memory) Board;
    sem_init(&board.Reports, 1, 0);
    sem_init(&board.First.IsTold, 1, 0);
    for (auto& half : board.Copies)
        for (Copy& copy : half) sem_init(&copy.IsTold, 1, 0);
    return board;
}

bool WaitFor(sem_t& call) {
    timespec latest;
    clock_gettime(CLOCK_REALTIME, &latest);
    latest.tv_sec += 60;
    while (sem_timedwait(&call, &latest) != 0)
        if (errno != EINTR) return false;
    return true;
}

namespace {

uint64_t KeyOf(std::initializer_list<float> values) {
    uint64_t key = 0;
    for (const float value : values) key = key * 4099 + uint64_t(std::floor(value) + 2000);
    return key;
}

void Describe(const SoloRun& run, const Targets& targets, bool onWire, Copy& copy) {
    const Vector2 at = run.Place(), velocity = run.Velocity();
    const float left = float(targets.Count()), pressed = float(run.PressedGroups());
    copy.IsMade = true;
    copy.IsAtGoal = run.IsAtGoal() && targets.Count() == 1;
    copy.IsOut = !copy.IsAtGoal && (run.IsOut() || run.IsAtGoal());
    copy.At = at;
    copy.Left = targets.Left(at);
    copy.Situation = KeyOf({left, pressed, at.x, at.y, velocity.x / 5, velocity.y / 8, float(onWire)});
    copy.Region = KeyOf({left, pressed, at.x / 3, at.y / 3});
}

// Forks a process for each choice that matters, except for the last choice, which this process plays itself.
// Returns the choice that the current process has to play.
int Divide(const SoloRun& run, Copy* next, sem_t& reports) {
    for (int choice = 0; choice < ChoiceCount - 1; ++choice) {
        next[choice].IsMade = false;
        if (!run.Matters(Choices[choice]))
            sem_post(&reports);
        else if (fork() == 0)
            return choice;
    }
    return ChoiceCount - 1;
}

[[noreturn]] void RunOn(const std::string& map, bool withCoins, Board& board) {
    SoloRun run(map);
    Targets targets(run, withCoins);
    Copy* self = &board.First;
    for (bool onWire = false;;) {
        targets.Update(run);
        Describe(run, targets, onWire, *self);
        sem_post(&board.Reports);
        if (!WaitFor(self->IsTold) || !self->Next) _exit(0);

        const int choice = Divide(run, self->Next, board.Reports);
        self = self->Next + choice;
        onWire = Choices[choice].Wire;
        run.Play(Choices[choice]);
    }
}

}  // namespace

void StartCopies(const std::string& map, bool withCoins, Board& board) {
    signal(SIGCHLD, SIG_IGN);  // the system removes ended processes, because nothing calls wait()
    if (fork() != 0) return;
    try {
        RunOn(map, withCoins, board);
    } catch (...) {
        LogCurrentException(map);
        _exit(1);
    }
}

}  // namespace Orvanta

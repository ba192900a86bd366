/*
 * Keeps a separate process for each state of the game that the search has reached. Each process
 * describes its run in shared memory, posts Reports and sleeps until its own Decision is posted.
 * Without successors, or after a minute of silence, it exits. Otherwise it forks, and each
 * resulting process plays one choice and reports in its own slot.
 */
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

SharedState& SharedState::New() {
    void* memory =
        mmap(nullptr, sizeof(SharedState), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    if (memory == MAP_FAILED) throw std::runtime_error("Can't allocate shared memory for the search");
    // The mapping is shared, so processes forked later see the same object. The semaphores need
    // the 1 as their second argument to work between processes.
    SharedState& shared = *new (memory) SharedState;
    sem_init(&shared.Reports, 1, 0);
    sem_init(&shared.First.Decision, 1, 0);
    for (auto& half : shared.Copies)
        for (Copy& copy : half) sem_init(&copy.Decision, 1, 0);
    return shared;
}

bool WaitFor(sem_t& semaphore) {
    timespec deadline;
    // The deadline is absolute, so interrupted waits don't extend it.
    clock_gettime(CLOCK_REALTIME, &deadline);
    deadline.tv_sec += 60;
    while (sem_timedwait(&semaphore, &deadline) != 0)
        if (errno != EINTR) return false;
    return true;
}

namespace {

uint64_t KeyOf(std::initializer_list<float> values) {
    uint64_t key = 0;
    // Each value becomes a digit in base 4099, so it must not be below -2000. {1, 2} gives 2001 *
    // 4099 + 2002 = 8,204,101.
    for (const float value : values) key = key * 4099 + uint64_t(std::floor(value) + 2000);
    return key;
}

void Describe(const SoloRun& run, const Targets& targets, bool onWire, Copy& copy) {
    const Vector2 position = run.Position(), velocity = run.Velocity();
    const float left = float(targets.Count()), pressed = float(run.PressedGroups());
    copy.Exists = true;
    copy.IsAtGoal = run.IsAtGoal() && targets.Count() == 1;
    // Reaching the goal while other targets are left ends the run as well.
    copy.IsOut = !copy.IsAtGoal && (run.IsOut() || run.IsAtGoal());
    copy.Position = position;
    copy.RemainingDistance = targets.RemainingDistance(position);
    copy.Situation =
        KeyOf({left, pressed, position.x, position.y, velocity.x / 5, velocity.y / 8, float(onWire)});
    copy.Region = KeyOf({left, pressed, position.x / 3, position.y / 3});
}

// Forks a process for each choice that matters, except for the last choice, which this process plays itself.
// Returns the choice that the current process has to play.
int ForkForChoices(const SoloRun& run, Copy* next, sem_t& reports) {
    // A choice without effect is reported here, so that the search needn't wait for it. A forked
    // child leaves the loop at once and reports after its step.
    for (int choice = 0; choice < ChoiceCount - 1; ++choice) {
        next[choice].Exists = false;
        if (!run.HasEffect(Choices[choice]))
            sem_post(&reports);
        else if (fork() == 0)
            return choice;
    }
    return ChoiceCount - 1;
}

[[noreturn]] void PlayChoices(const std::string& map, bool withCoins, SharedState& shared) {
    SoloRun run(map);
    Targets targets(run, withCoins);
    Copy* self = &shared.First;
    for (bool onWire = false;;) {
        targets.Update(run);
        Describe(run, targets, onWire, *self);
        sem_post(&shared.Reports);
        if (!WaitFor(self->Decision) || !self->Successors) _exit(0);

        const int choice = ForkForChoices(run, self->Successors, shared.Reports);
        self = self->Successors + choice;
        onWire = Choices[choice].Wire;
        run.Play(Choices[choice]);
    }
}

}  // namespace

void StartCopies(const std::string& map, bool withCoins, SharedState& shared) {
    signal(SIGCHLD, SIG_IGN);  // the system removes ended processes, because nothing calls wait()
    // Only the child goes on, and it never returns to the caller.
    if (fork() != 0) return;
    try {
        PlayChoices(map, withCoins, shared);
    } catch (...) {
        LogCurrentException(map);
        _exit(1);
    }
}

}  // namespace Orvanta

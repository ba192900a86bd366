#pragma once

#include <semaphore.h>

#include <cstdint>
#include <iterator>
#include <string>

#include "Run.h"
#include "core/Vector.h"

// A run depends on the whole state of the game, such as moving platforms, shots and pressed switches, which
// can't be saved and restored. So the search forks the process for each possible next step. Each copy plays
// its step, reports where the runner is, and waits to be told whether it may go on.

namespace Orvanta {

inline constexpr int FramesPerChoice = 12;
inline constexpr Step Choices[]{
    {.Frames = FramesPerChoice, .Direction = 1, .Jump = true},
    {.Frames = FramesPerChoice, .Direction = 1, .Wire = true},
    {.Frames = FramesPerChoice, .Direction = 1, .Parry = true},
    {.Frames = FramesPerChoice, .Direction = 1, .Item = true}, {.Frames = FramesPerChoice, .Direction = 0},
    {.Frames = FramesPerChoice, .Direction = -1}, {.Frames = FramesPerChoice, .Direction = -1, .Jump = true},
    {.Frames = FramesPerChoice, .Direction = -1, .Wire = true},
    {.Frames = FramesPerChoice, .Direction = 1},  // the last choice must always do something
};
inline constexpr int ChoiceCount = std::size(Choices);
inline constexpr size_t MaxSearchWidth = 40;

// The search and its copies communicate through these structs in shared memory.
struct Copy {
    bool Exists;  // false if no process was forked, because the choice would have done nothing
    bool IsAtGoal, IsOut;
    Vector2 Position;
    float RemainingDistance;  // remaining distance to the goal, in cells
    uint64_t Situation;       // equal for copies in nearly the same state, of which only one goes on
    uint64_t Region;          // a larger area, which contains many situations

    sem_t Decision;    // is posted when Successors is set
    Copy* Successors;  // one for each choice; null if the copy has to end
};
struct SharedState {
    sem_t Reports;
    Copy First;
    // The halves are used in turn: the copies in one wait while those in the other play.
    Copy Copies[2][MaxSearchWidth * ChoiceCount];

    static SharedState& New();
};

// Returns false after a minute without a signal, because the search has ended unexpectedly.
bool WaitFor(sem_t& semaphore);

// Starts the first copy, which waits until the runner can move.
void StartCopies(const std::string& map, bool withCoins, SharedState& shared);

}  // namespace Orvanta

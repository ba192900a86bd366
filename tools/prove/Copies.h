#pragma once

#include <semaphore.h>

#include <cstdint>
#include <iterator>
#include <string>

#include "Run.h"
#include "core/Vector.h"

// Everything counts in a run: platforms move, shots fly, switches have been pressed. So nothing is saved and brought back:
// what a player could do next is tried by copies of the whole process. Each plays a moment, says where that has brought it, and
// waits to be told whether it may go on.

namespace Orvanta {

inline constexpr int Moment = 12;  // frames
inline constexpr Step Choices[]{
    {.Frames = Moment, .Direction = 1, .Jump = true}, {.Frames = Moment, .Direction = 1, .Wire = true},
    {.Frames = Moment, .Direction = 1, .Parry = true}, {.Frames = Moment, .Direction = 1, .Item = true},
    {.Frames = Moment, .Direction = 0}, {.Frames = Moment, .Direction = -1},
    {.Frames = Moment, .Direction = -1, .Jump = true}, {.Frames = Moment, .Direction = -1, .Wire = true},
    {.Frames = Moment, .Direction = 1},  // always does something
};
inline constexpr int ChoiceCount = std::size(Choices);
inline constexpr size_t MostGoOn = 40;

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
    Copy First, Copies[2][MostGoOn * ChoiceCount];  // by turns: half of them wait while the others play

    static Board& New();
};

bool WaitFor(sem_t& call);  // false if nobody has called for a minute: the search has ended in some other way

// Makes the first of them, which waits for the match to begin.
void StartCopies(const std::string& map, bool withCoins, Board& board);

}  // namespace Orvanta

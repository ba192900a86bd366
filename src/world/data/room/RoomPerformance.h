#pragma once

#include <vector>

#include "data/room/RoomData.h"

namespace Orvanta {

// A runner who lives in the room. Empty places have the hero id 0.
struct RoomRunner {
    int HeroId = 0, Level = 0;
};

// The performance of a player's room. Each runner who lives there adds to it, and sets of heroes give a
// bonus. The progress and the rewards of sponsorships depend on it.
namespace RoomPerformance {

constexpr int MinMembers = 2;  // a set gives a bonus if at least this many of its heroes live in the room

float Base(const RoomRunner& runner);
float Base(const std::vector<RoomRunner>& runners);

int CountMembers(const RoomSetOptionData& set, const std::vector<RoomRunner>& runners);
float BonusOfSet(const RoomSetOptionData& set, int members);  // 0 for fewer than MinMembers
int Percent(float rate);                                      // for display, rounded up
float BonusFactor(const std::vector<RoomRunner>& runners);    // 1 is no bonus
float Total(const std::vector<RoomRunner>& runners);          // Base with the bonus

// Returns the progress that a sponsorship makes in this time.
double Progress(float performance, double seconds);

}  // namespace RoomPerformance
}  // namespace Orvanta

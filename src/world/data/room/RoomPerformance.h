#pragma once

#include <vector>

#include "data/room/RoomData.h"

namespace Orvanta {

// Who lives in the room, at one of its places. An empty place has the id 0.
struct RoomRunner {
    int HeroId = 0, Level = 0;
};

// What runners are worth to the room, and so to who pays for it.
namespace RoomPerformance {

float Base(const RoomRunner& runner);
float Base(const std::vector<RoomRunner>& runners);

int CountMembers(const RoomSetOptionData& set, const std::vector<RoomRunner>& runners);
float RateOf(const RoomSetOptionData& set, int members);  // 0 for one alone
int Percent(float rate);                                  // as players read it, rounded up
float BonusRate(const std::vector<RoomRunner>& runners);  // 1 without any set
float Total(const std::vector<RoomRunner>& runners);      // base and bonus

// How much of a sponsorship is done in these seconds.
double Progress(float performance, double seconds);

}  // namespace RoomPerformance
}  // namespace Orvanta

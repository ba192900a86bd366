#pragma once

#include "account/UserData.h"
#include "data/room/RoomPerformance.h"

namespace Orvanta {

// What the screens of the room ask about it.
namespace PlayersRoom {

const MyRoom& Now();
int CountPlaces();  // that are open at its level

// With the levels that they have today.
std::vector<RoomRunner> RunnersOf(const std::vector<int>& heroIds);
std::vector<RoomRunner> WhoLivesThere();

double SponsorshipProgress();
bool IsSponsorshipComplete();

// Tells the backend. The player reads it if that fails.
void Place(const std::vector<int>& heroIds);
void Upgrade();
void Accept(int sponsorshipId);
void EndSponsorship();

}  // namespace PlayersRoom
}  // namespace Orvanta

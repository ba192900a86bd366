#pragma once

#include "account/UserData.h"
#include "data/room/RoomPerformance.h"

namespace Orvanta {

// The state of the player's room, and the calls that change it.
namespace PlayersRoom {

const MyRoom& Current();
int CountOpenPlaces();  // the number of places that are open at the room's level

// Returns the runners with these ids and their current levels. Runners that the player doesn't have are left
// out.
std::vector<RoomRunner> FindRunners(const std::vector<int>& heroIds);
std::vector<RoomRunner> Residents();

double SponsorshipProgress();
bool IsSponsorshipComplete();

// These functions send a change to the backend without waiting for the response. If the call fails, a popup
// says so.
void Place(const std::vector<int>& heroIds);
void Upgrade();
void Accept(int sponsorshipId);
void EndSponsorship();

}  // namespace PlayersRoom
}  // namespace Orvanta

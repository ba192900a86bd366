#pragma once

#include "account/UserData.h"
#include "data/room/RoomPerformance.h"

namespace Orvanta {

// The state of the player's room, and the calls that change it.
namespace PlayersRoom {

constexpr int NoRunner = 0;  // the hero id of an empty place

const MyRoom& Current();
int CountUnlockedPlaces();  // the number of places that are unlocked at the room's level

// Returns the runners with these ids and their current levels. Runners that the player doesn't have are left
// out.
std::vector<RoomRunner> FindRunners(const std::vector<int>& heroIds);
std::vector<RoomRunner> Residents();

double SponsorshipProgress();
bool IsSponsorshipComplete();

// These functions send a change to the backend without waiting for the response. If the call fails, a popup
// says so.
void PlaceRunners(const std::vector<int>& heroIds);  // one for each place
void Upgrade();
void AcceptSponsorship(int sponsorshipId);
void EndSponsorship();  // also claims the rewards of the sponsorship, and shows them

}  // namespace PlayersRoom
}  // namespace Orvanta

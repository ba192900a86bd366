#pragma once

// Starts a race for the whole party when its host presses Play. On a map that the host has chosen, the host's
// game runs the race; otherwise the backend finds a game server. Members who can't join see why, and stay in
// the lobby.
namespace Orvanta::PartyPlay {

void Start();

}  // namespace Orvanta::PartyPlay

#pragma once

// The host presses Play, and all members of the party race: where the host has chosen, on the host's machine; else where the
// backend sends them. Whoever can't come hears why, and stays in the lobby.
namespace Orvanta::PartyPlay {

void Start();

}  // namespace Orvanta::PartyPlay

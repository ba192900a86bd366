#pragma once

#include <string>
#include <vector>

#include "core/Peer.h"

// What the programs of this folder have in common.

// A match of its own, as if the program had only just begun.
class FreshPeer {
public:
    FreshPeer();

private:
    Orvanta::Peer _peer;
    const Orvanta::Peer::Scope _scope{_peer};
};

// Ends the program with its result. What went wrong is told in a line.
int RunProgram(int count, char** texts, void (*run)(std::vector<std::string> options));

// How often, which may be the first option.
int TakeCount(std::vector<std::string>& options, int usually);

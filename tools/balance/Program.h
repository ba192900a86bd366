#pragma once

#include <string>
#include <vector>

#include "core/GameInstance.h"

// A new game instance, so that a match doesn't depend on earlier ones.
class FreshGame {
public:
    FreshGame();

private:
    Orvanta::GameInstance _instance;
    const Orvanta::GameInstance::Scope _scope{_instance};
};

// Runs a program and returns its exit code. Prints the message of an exception.
int RunProgram(int count, char** arguments, void (*run)(std::vector<std::string> options));

// Removes the number of matches from the options, if it is the first one, and returns it or else the default.
int ExtractCount(std::vector<std::string>& options, int defaultCount);

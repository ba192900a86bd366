#pragma once

#include <string>
#include <vector>

#include "core/GameInstance.h"

// What the programs of this folder have in common.

// A match of its own, as if the program had only just begun.
class FreshGame {
public:
    FreshGame();

private:
    Orvanta::GameInstance _instance;
    const Orvanta::GameInstance::Scope _scope{_instance};
};

// Ends the program with its result. What went wrong is told in a line.
int RunProgram(int count, char** texts, void (*run)(std::vector<std::string> options));

// How often, which may be the first option.
int TakeCount(std::vector<std::string>& options, int usually);

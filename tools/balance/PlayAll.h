#pragma once

#include <functional>

#include "Figures.h"

// Plays matches with the numbers from 0 to `count` - 1 in several processes, and returns the sum of their
// statistics. There is one process for each core, or as many as the environment variable BALANCE_WORKERS
// says.
Figures PlayAll(int count, const std::function<void(int number, Figures& figures)>& play);

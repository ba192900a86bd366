#pragma once

#include <functional>

#include "Figures.h"

// Plays matches from 0 up to below `count`, several at once, and adds up what each of them has counted. There is a process for
// each core, or as many as BALANCE_WORKERS says.
Figures PlayAll(int count, const std::function<void(int number, Figures& figures)>& play);

#pragma once

#include <string>
#include <vector>

namespace Orvanta {

struct Exhibit;
class GameWindow;

// Shows all screens, gives each another language, and says which of them lose items by that, which words are cut or can hardly be
// read, and what keys don't lead to; empty is good.
std::string Inspect(GameWindow& window, const std::vector<Exhibit>& screens);

}  // namespace Orvanta

#pragma once

#include <string>
#include <vector>

namespace Orvanta {

struct Exhibit;
class GameWindow;

// Shows all screens and widgets in both languages, and returns their problems: items that are lost when the
// language changes, texts that are cut or hard to read, buttons that are too close together, and items that
// can't be reached with keys. Empty if there are none.
std::string Inspect(GameWindow& window, const std::vector<Exhibit>& screens);

}  // namespace Orvanta

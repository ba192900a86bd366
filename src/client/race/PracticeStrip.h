#pragma once

namespace Orvanta {

class GameObject;

// A short hand-made piece of ground with a bit of everything. Answers where to start.
GameObject& BuildPracticeStrip();

}  // namespace Orvanta

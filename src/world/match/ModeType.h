#pragma once

namespace Orvanta::Engine {

enum class ModeType { Main, TimeAttack, Goal, CrownChaser, FallingSky, All };

}  // namespace Orvanta::Engine

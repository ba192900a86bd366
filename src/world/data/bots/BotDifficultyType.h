/*
 * Lists bot difficulties; a value-initialized one is All, the first.
 */
#pragma once

namespace Orvanta {

enum class BotDifficultyType { All, Easy, Normal, Hard };

}  // namespace Orvanta

/*
 * Sorts items into three kinds; ItemData stores one per item.
 */
#pragma once

namespace Orvanta {

enum class DeckItemType { Offense, Defense, Utility };

}  // namespace Orvanta

#pragma once

#include "level/drawing/Drawing.h"

namespace Orvanta {

// "ItemBox ItemId=3" in pieces; texts in quotes may have spaces in them.
struct ObjectSettings {
    std::string Kind;
    std::vector<std::pair<std::string, std::string>> Values;
    std::string To;  // what "to=" says: a character, or for a rail also "(6,0)", in cells from its beginning
    std::string Ride;  // "ride=": how it goes along a rail

    static ObjectSettings Read(const Drawing& drawing, const Drawing::Entry& entry);
};

}  // namespace Orvanta

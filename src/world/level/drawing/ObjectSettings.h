#pragma once

#include "level/drawing/Drawing.h"

namespace Orvanta {

// An entry of the legend, such as "ItemBox ItemId=3", split into its parts. Values with spaces need quotes.
struct ObjectSettings {
    std::string Kind;
    std::vector<std::pair<std::string, std::string>> Values;
    // The value of "to=": the character that stands for the connected object in the drawing. For a rail, this
    // can also be the offset of the rail's end in cells, such as "(6,0)".
    std::string Target;
    std::string RideMode;  // the value of "ride=": how the object rides its rail

    static ObjectSettings Read(const Drawing& drawing, const Drawing::Entry& entry);
};

}  // namespace Orvanta

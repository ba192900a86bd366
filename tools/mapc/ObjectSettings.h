#pragma once

#include "Drawing.h"

namespace Orvanta {

// "ItemBox ItemId=3" in pieces; texts in quotes may have spaces in them.
struct ObjectSettings {
    std::string Kind;
    std::vector<std::pair<std::string, std::string>> Values;
    std::string To;  // the character that "to=" names

    static ObjectSettings Read(const Drawing& drawing, const Drawing::Entry& entry);
};

}  // namespace Orvanta

#pragma once

#include "Drawing.h"
#include "level/format/RecordClass.h"

namespace Orvanta {

// "ItemBox ItemId=3" in pieces; texts in quotes may have spaces in them.
struct ObjectSettings {
    std::string Kind;
    std::vector<std::pair<std::string, std::string>> Values;
    std::string To;  // the character that "to=" names

    static ObjectSettings Read(const Drawing& drawing, const Drawing::Entry& entry);
};

// Gives a record's members the values. What it doesn't know is an error that lists what it does.
void Apply(const ObjectSettings& settings, const MapRecords::RecordClass& is, void* record);

}  // namespace Orvanta

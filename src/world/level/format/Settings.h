#pragma once

#include "data/maps/InteractionType.h"
#include "level/format/RecordClass.h"

// The settings of a map's objects by name, with texts for values: for those who let people write them.

namespace Orvanta::MapRecords {

// Where maps keep the objects of a kind: what their records can be set to is in its Type.Class. None for kinds that
// maps don't have.
const RecordClass::Member* ListOf(InteractionType kind);

// All but the cell that an object stands on. An NPC's data count as his own.
std::vector<std::string_view> SettingsOf(const RecordClass& is);

// A number, "on", "Left", or cells as in "(3,0)(-1,2)". What makes no sense is an error that says what would.
void SetSetting(const RecordClass& is, void* record, std::string_view name, std::string_view value);

}  // namespace Orvanta::MapRecords

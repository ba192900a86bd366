#pragma once

#include "data/maps/InteractionType.h"
#include "level/format/RecordClass.h"

// Functions that set the settings of a map's objects by name, with values as text. MapCompiler needs them,
// because it creates maps from text files.

namespace Orvanta::MapRecords {

// Returns the member of UserLevelData that contains the objects of this kind. Its Type.Class describes their
// settings. Null for kinds that maps can't have.
const RecordClass::Member* FindObjectList(InteractionType kind);

// Returns the names of all settings except the object's cell. For an NPC, these include the members of its
// nested record.
std::vector<std::string_view> SettingNames(const RecordClass& recordClass);

// Sets a setting to a value such as "3", "on", "Left" or "(3,0)(-1,2)". If the name or value is invalid,
// throws an error. It lists the valid names or describes the valid values, unless the value is an invalid
// size. The record must not be used after an error.
void SetSetting(const RecordClass& recordClass, void* record, std::string_view name, std::string_view value);

}  // namespace Orvanta::MapRecords

#pragma once

#include "data/maps/EditorInfoData.h"
#include "level/editor/EditedMap.h"

namespace Orvanta {

enum class SettingKind { Number, Switch, Choice, Text };

struct SettingChoice {
    int Value = 0;
    std::string Name;
};

// A setting that players can change in the level editor. Get and Set access its value in an object's
// settings. The values of choices and switches are numbers too.
class ObjectSetting {
public:
    explicit ObjectSetting(const ObjectSettingData& row) : _row(&row) {}
    static std::vector<ObjectSetting> Of(InteractionType type);

    const ObjectSettingData& Definition() const { return *_row; }
    bool Matters(const InteractionSave& save) const;  // false if the setting has no effect on this object
    SettingKind Kind(const InteractionSave& save) const;
    std::vector<SettingChoice> Choices(const InteractionSave& save) const;

    float Get(const InteractionSave& save) const;
    void Set(InteractionSave& save, float value) const;
    std::string GetText(const InteractionSave& save) const;
    void SetText(InteractionSave& save, std::string text) const;

private:
    const ObjectSettingData* _row;
};

// Returns the settings of a new object. `subType` is the NpcId of an NPC.
InteractionSave GetDefaultSave(InteractionType type, std::string_view subType = {});

}  // namespace Orvanta

#pragma once

#include "data/maps/EditorInfoData.h"
#include "level/editor/EditedMap.h"

namespace Orvanta {

struct SettingChoice {
    int Value = 0;
    std::string Name;
};

// One setting of one object, whatever its record. Numbers, choices and switches are all a number.
class ObjectSetting {
public:
    explicit ObjectSetting(const ObjectSettingData& row) : _row(&row) {}
    static std::vector<ObjectSetting> Of(InteractionType type);

    const ObjectSettingData& Row() const { return *_row; }
    bool Matters(const InteractionSave& save) const;  // what flies can't stop at an edge
    enum class E { Number, Switch, Choice, Text };
    E Kind(const InteractionSave& save) const;
    std::vector<SettingChoice> Choices(const InteractionSave& save) const;

    float Get(const InteractionSave& save) const;
    void Set(InteractionSave& save, float value) const;
    std::string GetText(const InteractionSave& save) const;
    void SetText(InteractionSave& save, std::string text) const;

private:
    const ObjectSettingData* _row;
};

// As a new object begins.
InteractionSave GetDefaultSave(InteractionType type, std::string_view subType = {});

}  // namespace Orvanta

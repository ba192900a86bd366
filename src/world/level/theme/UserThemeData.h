#pragma once

#include "core/Vector.h"
#include "data/maps/InteractionType.h"
#include "level/theme/Brushes.h"
#include "level/theme/Scenery.h"

namespace Orvanta {

struct TemplateReference {
    std::string Name;  // the template's asset key, which NetworkRunner::Spawn needs
    Asset<Template> Loaded;

    explicit operator bool() const { return bool(Loaded); }
    const Template* operator->() const { return Loaded.get(); }
};
void ReadValue(const TemplateValue& from, TemplateReference& into);

// How a theme displays one type of object.
struct InteractionData {
    InteractionType Type = InteractionType::MAX;
    std::string SubType;   // unused
    std::string IconPath;  // unused
    TemplateReference PrefabReference;
    // Effects that the object can show. They are loaded with the level, so that the match doesn't stutter
    // later.
    std::vector<int32_t> EffectIds;
    std::vector<std::string> EffectPaths;
    TEMPLATE_FIELDS(Type, SubType, IconPath, PrefabReference, EffectIds, EffectPaths)
};

struct DecorationData {
    int32_t ID = 0;  // the ID in map files
    Vector2Int Size{1, 1};
    std::string IconPath;
    Asset<Template> PrefabReference;
    TEMPLATE_FIELDS(ID, Size, IconPath, PrefabReference)
};

// The look of a map, such as content/themes/wonderland.theme.json. Every map can be displayed with every
// theme.
struct UserThemeData {
    static constexpr AssetSource Source{.Extension = ".theme.json"};
    static UserThemeData FromFile(const AssetFile& file);

    // The theme that this one is based on. Everything that this theme's file doesn't set comes from the base.
    // The lists of objects, decorations, hours and hills are merged: if both themes have an entry with the
    // same key, this theme's entry is used.
    Asset<UserThemeData> Base;
    Asset<Template> BackgroundObjectReference;
    std::vector<std::string> Landmarks;  // names of models; the background of a map shows one of them
    std::vector<HourOfDay> Hours;
    std::vector<HillKind> Hills;
    int32_t Music = 10001;  // the id of a row in Sounds.tsv; plays during matches
    UserTileBrush TileBrush;
    UserWireBrush WireBrush;
    UserClimbBrush ClimbBrush;
    std::string WaygateKeyIndicatorReference;         // the effect above a runner who has keys
    TemplateReference WaygateKeyDropObjectReference;  // a key that a creature has dropped
    std::vector<Orvanta::InteractionData> InteractionData;
    std::vector<Orvanta::InteractionData> NpcData;
    std::vector<Orvanta::DecorationData> DecorationData;
    TEMPLATE_FIELDS(Base, BackgroundObjectReference, Landmarks, Hours, Hills, Music, TileBrush, WireBrush,
        ClimbBrush, WaygateKeyIndicatorReference, WaygateKeyDropObjectReference, InteractionData, NpcData,
        DecorationData)

    const Orvanta::InteractionData* Find(InteractionType type) const;  // null if the theme has none
    const Orvanta::DecorationData* FindDecoration(int32_t id) const;
};

}  // namespace Orvanta

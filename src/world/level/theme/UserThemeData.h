#pragma once

#include "core/Vector.h"
#include "data/maps/InteractionType.h"
#include "level/theme/Brushes.h"
#include "level/theme/Scenery.h"

namespace Orvanta {

// A template, and the name by which the session spawns it for everybody.
struct TemplateReference {
    std::string Name;
    Asset<Template> Loaded;

    explicit operator bool() const { return bool(Loaded); }
    const Template* operator->() const { return Loaded.get(); }
};
void ReadValue(const TemplateValue& from, TemplateReference& into);

// An object that maps can place.
struct InteractionData {
    InteractionType Type = InteractionType::MAX;
    std::string SubType;   // in the editor's palette
    std::string IconPath;  // there too
    TemplateReference PrefabReference;
    // What it will show sooner or later: ready before the race starts.
    std::vector<int32_t> EffectIds;
    std::vector<std::string> EffectPaths;
    TEMPLATE_FIELDS(Type, SubType, IconPath, PrefabReference, EffectIds, EffectPaths)
};

struct DecorationData {
    int32_t ID = 0;  // maps keep it
    Vector2Int Size{1, 1};
    std::string IconPath;
    Asset<Template> PrefabReference;
    TEMPLATE_FIELDS(ID, Size, IconPath, PrefabReference)
};

// What a map looks like: content/themes/wonderland.theme.json is one. Any map can be shown in any theme.
struct UserThemeData {
    static constexpr AssetSource Source{.Extension = ".theme.json"};
    static UserThemeData FromFile(const AssetFile& file);

    // All that the theme doesn't say itself comes from there. Of objects, decorations, hours and hills it has both.
    Asset<UserThemeData> Base;
    Asset<Template> BackgroundObjectReference;
    std::vector<std::string> Landmarks;  // models; each map has one of them in its background
    std::vector<HourOfDay> Hours;
    std::vector<HeightOfHills> Hills;
    int32_t Music = 10001;  // of races here, a row of Sounds.tsv
    UserTileBrush TileBrush;
    UserWireBrush WireBrush;
    UserClimbBrush ClimbBrush;
    std::string WaygateKeyIndicatorReference;         // an effect: how many keys somebody has
    TemplateReference WaygateKeyDropObjectReference;  // a key that somebody has lost
    std::vector<Orvanta::InteractionData> InteractionData;
    std::vector<Orvanta::InteractionData> NpcData;
    std::vector<Orvanta::DecorationData> DecorationData;
    TEMPLATE_FIELDS(Base, BackgroundObjectReference, Landmarks, Hours, Hills, Music, TileBrush, WireBrush,
        ClimbBrush, WaygateKeyIndicatorReference, WaygateKeyDropObjectReference, InteractionData, NpcData,
        DecorationData)

    const Orvanta::InteractionData* Find(InteractionType type) const;  // none if there is no template for it
    const Orvanta::DecorationData* FindDecoration(int32_t id) const;
};

}  // namespace Orvanta

#pragma once

#include <map>
#include <string>
#include <string_view>

#include "core/Color.h"
#include "objects/Component.h"

namespace Orvanta {

struct UserLevelData;
struct UserThemeData;

struct HourOfDay {
    std::string Name;
    std::map<std::string, Color> Colors;  // properties of the background's model, for the sky and the light
    TEMPLATE_FIELDS(Name, Colors)
};

struct HillKind {
    std::string Name;
    float Height = 1;
    TEMPLATE_FIELDS(Name, Height)
};

// What players see behind a map, chosen from what its theme offers. The text `wishes` can name the landmark,
// the hour and the hills in any order, such as "Lighthouse Evening". What it doesn't name depends on the
// map's id, so a map always looks the same.
struct Scenery {
    std::string Landmark;  // the name of a model; empty if the theme has no landmarks
    HourOfDay Hour;
    HillKind Hills;

    static Scenery Choose(const UserThemeData& theme, std::string_view wishes, std::string_view mapId);
    static Scenery Of(const UserLevelData& map, const UserThemeData& theme);
    // Throws if `wishes` contain a word that the theme doesn't know. The message lists the valid words.
    static void RequireValidWishes(const UserThemeData& theme, std::string_view wishes);

    // Returns the names of the landmark, the hour and the hills. A map that stores this text as its wishes
    // always gets this scenery.
    std::string ToText() const { return Landmark + " " + Hour.Name + " " + Hills.Name; }
    void ShowIn(GameObject& background) const;
};

}  // namespace Orvanta

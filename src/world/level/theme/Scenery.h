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
    std::map<std::string, Color> Colors;  // of the theme's background, and so of the sky and the light
    TEMPLATE_FIELDS(Name, Colors)
};

struct HeightOfHills {
    std::string Name;
    float Height = 1;
    TEMPLATE_FIELDS(Name, Height)
};

// What one sees behind a map, all of it from its theme. `Wishes` name some of it, in any order: "Lighthouse Evening".
// The rest goes by the map's name, so it is always the same.
struct Scenery {
    std::string Landmark;  // its model; none if the theme has none
    HourOfDay Hour;
    HeightOfHills Hills;

    static Scenery Choose(const UserThemeData& theme, std::string_view wishes, std::string_view map);
    static Scenery Of(const UserLevelData& map, const UserThemeData& theme);
    // Throws an error that says what there is, if the theme doesn't have all that is wished for.
    static void Check(const UserThemeData& theme, std::string_view wishes);

    std::string AsWishes() const { return Landmark + " " + Hour.Name + " " + Hills.Name; }
    void ShowIn(GameObject& background) const;
};

}  // namespace Orvanta

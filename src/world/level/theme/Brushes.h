#pragma once

#include <bit>
#include <span>
#include <stdexcept>
#include <string>
#include <vector>

#include "assets/AssetKind.h"
#include "level/format/BlockSaves.h"
#include "objects/templates/Template.h"
#include "objects/templates/TemplateFields.h"

// Brushes contain the templates for the ground of a theme. Map files store the index of a style in its list,
// so new styles can only be added at the end, and all themes need the same styles in the same order.
//
// The style of a cell depends on its neighbours. A pattern fits if all neighbours that it asks for are there.
// The fitting pattern that asks for the most neighbours determines the style, and among equal ones the first.
// Tiles adapt their shape to their neighbours by themselves, so a theme usually needs only one pattern in
// each list: the one without neighbours.

namespace Orvanta {

enum class TilePattern : int32_t {
    None = 0,
    BlockN = 1 << 0,
    RampN = 1 << 1,
    BlockNE = 1 << 2,
    RampNE = 1 << 3,
    BlockE = 1 << 4,
    RampE = 1 << 5,
    BlockSE = 1 << 6,
    RampSE = 1 << 7,
    BlockS = 1 << 8,
    RampS = 1 << 9,
    BlockSW = 1 << 10,
    RampSW = 1 << 11,
    BlockW = 1 << 12,
    RampW = 1 << 13,
    BlockNW = 1 << 14,
    RampNW = 1 << 15,
    All = 0x7fffffff,
};
enum class WirePattern : int32_t { None = 0, W = 1, E = 2, All = 0x7fffffff };
enum class ClimbPattern : int32_t { None = 0, N = 1, S = 2, All = 0x7fffffff };

// Theme files contain patterns as lists of names: ["BlockN", "BlockE"].
void ReadValue(const TemplateValue& from, TilePattern& into);
void ReadValue(const TemplateValue& from, WirePattern& into);
void ReadValue(const TemplateValue& from, ClimbPattern& into);

struct UserBrushStyle {
    std::string Name;
    Asset<Template> TargetObjectReference;
    TEMPLATE_FIELDS(Name, TargetObjectReference)
};
using UserWireStyle = UserBrushStyle;
using UserClimbStyle = UserBrushStyle;

template <class Flags>
struct UserPattern {
    Flags Pattern = Flags::None;
    int32_t ID = 0;  // the index of the style
    TEMPLATE_FIELDS(Pattern, ID)
};
using UserTilePattern = UserPattern<TilePattern>;
using UserWirePattern = UserPattern<WirePattern>;
using UserClimbPattern = UserPattern<ClimbPattern>;

// Returns the fitting pattern that asks for the most neighbours, or None if no pattern fits. A pattern fits
// if all neighbours that it asks for are in `neighbours`.
template <class Entry, class Flags>
Flags GetMatchedPattern(const std::vector<Entry>& list, Flags neighbours) {
    const auto countFlags = [](Flags flags) { return std::popcount(uint32_t(flags)); };
    Flags best = Flags::None;
    for (const Entry& entry : list) {
        const uint32_t missingNeighbours = uint32_t(entry.Pattern) & ~uint32_t(neighbours);
        const bool fits = missingNeighbours == 0;
        if (fits && countFlags(entry.Pattern) > countFlags(best)) best = entry.Pattern;
    }
    return best;
}
// Returns the first entry with exactly this pattern, or null.
template <class Entry, class Flags>
const Entry* FindPattern(const std::vector<Entry>& list, Flags pattern) {
    for (const Entry& entry : list)
        if (entry.Pattern == pattern) return &entry;
    return nullptr;
}
template <class Flags>
const UserBrushStyle& GetMatchedStyle(const std::vector<UserBrushStyle>& styles,
    const std::vector<UserPattern<Flags>>& patterns, Flags neighbours) {
    const UserPattern<Flags>* entry = FindPattern(patterns, GetMatchedPattern(patterns, neighbours));
    if (!entry) throw std::runtime_error("The theme's brush has no style for a cell without neighbours");
    return styles.at(size_t(entry->ID));
}

// Returns the patterns for this kind of tile.
template <class Brush>
const auto& PatternsOf(const Brush& brush, TileBlockType type) {
    switch (type) {
        case TileBlockType::RampLeft:
            return brush.LeftRampsByPatterns;
        case TileBlockType::RampRight:
            return brush.RightRampsByPatterns;
        case TileBlockType::EaveLeft:
            return brush.LeftEavesByPatterns;
        case TileBlockType::EaveRight:
            return brush.RightEavesByPatterns;
        default:
            return brush.TilesByPatterns;
    }
}

struct UserTileBrush {
    int32_t ID = 0;
    std::vector<UserBrushStyle> UserBrushStyles;
    std::vector<UserTilePattern> TilesByPatterns, LeftRampsByPatterns, RightRampsByPatterns,
        LeftEavesByPatterns, RightEavesByPatterns;
    TEMPLATE_FIELDS(ID, UserBrushStyles, TilesByPatterns, LeftRampsByPatterns, RightRampsByPatterns,
        LeftEavesByPatterns, RightEavesByPatterns)

    const UserBrushStyle& GetBrushStyleByID(int32_t id) const { return UserBrushStyles.at(size_t(id)); }
    const UserBrushStyle& GetMatchedStyle(TileBlockType type, TilePattern neighbours) const {
        return Orvanta::GetMatchedStyle(UserBrushStyles, PatternsOf(*this, type), neighbours);
    }
};

struct UserWireBrush {
    int32_t ID = 0;
    std::vector<UserWireStyle> UserWireStyles;
    std::vector<UserWirePattern> WiresByPatterns;
    TEMPLATE_FIELDS(ID, UserWireStyles, WiresByPatterns)

    const UserWireStyle& GetBrushStyleByID(int32_t id) const { return UserWireStyles.at(size_t(id)); }
    const UserWireStyle& GetMatchedStyle(WirePattern neighbours) const {
        return Orvanta::GetMatchedStyle(UserWireStyles, WiresByPatterns, neighbours);
    }
};

struct UserClimbBrush {
    int32_t ID = 0;
    std::vector<UserClimbStyle> UserClimbStyles;
    std::vector<UserClimbPattern> LeftClimbsByPatterns, RightClimbsByPatterns;
    TEMPLATE_FIELDS(ID, UserClimbStyles, LeftClimbsByPatterns, RightClimbsByPatterns)

    const UserClimbStyle& GetBrushStyleByID(int32_t id) const { return UserClimbStyles.at(size_t(id)); }
    const UserClimbStyle& GetMatchedStyle(ClimbDirection direction, ClimbPattern neighbours) const {
        return Orvanta::GetMatchedStyle(UserClimbStyles, PatternsOf(direction), neighbours);
    }
    const std::vector<UserClimbPattern>& PatternsOf(ClimbDirection direction) const;  // empty for None
};

}  // namespace Orvanta

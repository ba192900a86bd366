/*
 * Each brush is read from a file with its own extension and offers two lookups: GetStyle for a
 * given pattern, and GetMatchedStyle for the neighbours found around a cell. Both return a pointer
 * to an entry of the brush's lists, or null, so the brush must outlive the result and its lists
 * must not change meanwhile.
 */
#pragma once

#include "level/older/Records.h"

// The brushes for the ground of levels in the older format. For each pattern of neighbouring ground, a brush
// has a list of templates to choose from.

namespace Orvanta::Older {

using JumpPattern = ClimbPattern;

// Returns the entry whose pattern fits `neighbours` best, or null if no pattern fits.
template <class Entry, class Flags>
const Entry* GetMatchedStyle(const std::vector<Entry>& list, Flags neighbours) {
    // Works in two steps: the neighbours are first reduced to a pattern that the list has, and the
    // entry is then looked up by that pattern.
    return FindPattern(list, GetMatchedPattern(list, neighbours));
}

// The block type selects the list to search, so a ramp and a plain tile with the same pattern can
// use different templates.
struct TileBrush {
    static constexpr AssetSource Source{.Extension = ".tile_brush.json"};
    static TileBrush FromFile(const AssetFile& file);

    struct TileStyle {
        TilePattern Pattern = TilePattern::None;
        std::vector<Asset<Template>> Tiles;
        TEMPLATE_FIELDS(Pattern, Tiles)
    };
    int32_t ID = 0;
    Vector2Int Size{1, 1};
    // All five lists have the same entry type, so one lookup works for whichever list PatternsOf
    // returns.
    std::vector<TileStyle> TilesByPatterns, LeftRampsByPatterns, RightRampsByPatterns, LeftEavesByPatterns,
        RightEavesByPatterns;
    TEMPLATE_FIELDS(ID, Size, TilesByPatterns, LeftRampsByPatterns, RightRampsByPatterns, LeftEavesByPatterns,
        RightEavesByPatterns)

    const TileStyle* GetStyle(TileBlockType type, TilePattern pattern) const {
        return FindPattern(PatternsOf(*this, type), pattern);
    }
    // The neighbours needn't equal the pattern of an entry, unlike the argument of GetStyle.
    const TileStyle* GetMatchedStyle(TileBlockType type, TilePattern neighbours) const {
        return Older::GetMatchedStyle(PatternsOf(*this, type), neighbours);
    }
};

// Wires have neither a block type nor a direction, so both lookups search the same single list.
struct WireBrush {
    static constexpr AssetSource Source{.Extension = ".wire_brush.json"};
    static WireBrush FromFile(const AssetFile& file);

    struct WireStyle {
        WirePattern Pattern = WirePattern::None;
        std::vector<Asset<Template>> Wires;
        TEMPLATE_FIELDS(Pattern, Wires)
    };
    int32_t ID = 0;
    std::string Name;
    Vector2Int Size{1, 1};
    std::vector<WireStyle> WiresByPatterns;
    TEMPLATE_FIELDS(ID, Name, Size, WiresByPatterns)

    const WireStyle* GetStyle(WirePattern pattern) const { return FindPattern(WiresByPatterns, pattern); }
    const WireStyle* GetMatchedStyle(WirePattern neighbours) const {
        return Older::GetMatchedStyle(WiresByPatterns, neighbours);
    }
};

// Left and right jumps have separate lists, so one pattern can look different on each side. For
// JumpDirection::None, the lookups search an empty list.
struct JumpBrush {
    static constexpr AssetSource Source{.Extension = ".jump_brush.json"};
    static JumpBrush FromFile(const AssetFile& file);

    struct JumpStyle {
        JumpPattern Pattern = JumpPattern::None;
        std::vector<Asset<Template>> Jumps;
        TEMPLATE_FIELDS(Pattern, Jumps)
    };
    int32_t ID = 0;
    std::string Name;
    Vector2Int Size{1, 1};
    std::vector<JumpStyle> LeftJumpsByPatterns, RightJumpsByPatterns;
    TEMPLATE_FIELDS(ID, Name, Size, LeftJumpsByPatterns, RightJumpsByPatterns)

    const JumpStyle* GetStyle(JumpDirection direction, JumpPattern pattern) const;
    const JumpStyle* GetMatchedStyle(JumpDirection direction, JumpPattern neighbours) const;
};

}  // namespace Orvanta::Older

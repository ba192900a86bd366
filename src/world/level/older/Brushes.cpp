/*
 * Loads the three kinds of brushes through one shared template, and looks up jump styles, which
 * are kept in a separate list for each direction. ListOf picks the list, and both lookups then
 * search it by pattern.
 */
#include "level/older/Brushes.h"

#include "objects/templates/RecordFile.h"

namespace Orvanta::Older {

template <class Brush>
static Brush ReadBrush(const AssetFile& file) {
    return ReadRecordFile(file, [](const TemplateValue& from) {
        Brush brush;
        ReadValue(from, brush);
        return brush;
    });
}
TileBrush TileBrush::FromFile(const AssetFile& file) {
    return ReadBrush<TileBrush>(file);
}
WireBrush WireBrush::FromFile(const AssetFile& file) {
    return ReadBrush<WireBrush>(file);
}
JumpBrush JumpBrush::FromFile(const AssetFile& file) {
    return ReadBrush<JumpBrush>(file);
}

static const std::vector<JumpBrush::JumpStyle>& ListOf(const JumpBrush& brush, JumpDirection direction) {
    // Static because the function returns a reference, which would dangle if the list were local.
    static const std::vector<JumpBrush::JumpStyle> none;
    if (direction == JumpDirection::None) return none;
    return direction == JumpDirection::Left ? brush.LeftJumpsByPatterns : brush.RightJumpsByPatterns;
}

const JumpBrush::JumpStyle* JumpBrush::GetStyle(JumpDirection direction, JumpPattern pattern) const {
    return FindPattern(ListOf(*this, direction), pattern);
}
const JumpBrush::JumpStyle* JumpBrush::GetMatchedStyle(
    JumpDirection direction, JumpPattern neighbours) const {
    // Needs the namespace, because the plain name would find this member function instead of the
    // template.
    return Older::GetMatchedStyle(ListOf(*this, direction), neighbours);
}

}  // namespace Orvanta::Older

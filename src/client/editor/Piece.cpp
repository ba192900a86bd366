/*
 * Describes the pieces of the palette: their names, descriptions, pictures and videos, and which
 * of them a map offers. Kind decides which other field identifies a piece, so the methods branch
 * on it before they read TileType, InteractionType, InteractionSubType or DecorationID. Of leads
 * back from a placed object to its piece, and All builds the list for one kind.
 */
#include "editor/Piece.h"

#include "core/EnumNames.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/EditorInfoData.h"
#include "data/npcs/NpcData.h"
#include "level/editor/EditorRules.h"

namespace Orvanta {

Piece Piece::Of(const PlacedObject& object) {
    // A creature whose save has no Data can't be told apart by its NpcId, so it falls through to a
    // plain object piece with an empty subtype.
    if (const auto* npc = std::get_if<UserNpcSave>(&object.Save); npc && npc->Data)
        return {.Kind = PieceKind::Npc,
            .InteractionType = InteractionType::Npc,
            .InteractionSubType = npc->Data->NpcId};
    return {.Kind = PieceKind::Object, .InteractionType = object.Type()};
}

// Returns null if there is no such creature.
static const NpcBaseData* FindNpc(const Piece& piece) {
    const std::string& npcId = piece.InteractionSubType;
    return DataManager::NpcBaseData.Find(npcId);
}

std::string Piece::Name() const {
    switch (Kind) {
        case PieceKind::Ground:
            return DataManager::TileInfoData[TileType].Name();
        case PieceKind::Object:
            return DataManager::InteractionInfoData[InteractionType].Name();
        case PieceKind::Npc:
            // An unknown NpcId still gets a name, the general one of its InteractionType.
            // Description returns an empty text in that case.
            if (const NpcBaseData* npc = FindNpc(*this)) return LocalizationManager::Get(npc->NameKey);
            return DataManager::InteractionInfoData[InteractionType].Name();
        case PieceKind::Decoration:
            return LocalizationManager::Get(Format("decoration_{0}_name", DecorationID));
    }
    // Reached only if Kind holds a value outside the enum, since every case above returns.
    return {};
}

std::string Piece::Description() const {
    if (Kind == PieceKind::Ground) return DataManager::TileInfoData[TileType].Desc();
    if (Kind == PieceKind::Object) return DataManager::InteractionInfoData[InteractionType].Desc();
    if (Kind == PieceKind::Decoration) return LocalizationManager::Get("decoration_desc");
    // Only creatures are left here, so a new PieceKind needs its own branch above.
    const NpcBaseData* npc = FindNpc(*this);
    return npc ? LocalizationManager::Get(npc->DescKey) : "";
}

std::string Piece::IconPath() const {
    if (Kind == PieceKind::Ground) return Format("piece/{0}", EnumName(TileType));
    if (Kind == PieceKind::Object) return Format("piece/{0}", EnumName(InteractionType));
    // Uses the id without looking up the creature, so an unknown one gets a path too. A decoration
    // with ID 3 gets "piece/decoration_3".
    if (Kind == PieceKind::Npc) return "piece/" + InteractionSubType;
    return Format("piece/decoration_{0}", DecorationID);
}

std::string Piece::VideoPath() const {
    return Kind == PieceKind::Object ? DataManager::InteractionInfoData[InteractionType].VideoPath : "";
}

// Fields that a kind doesn't use keep their defaults. This matters because == compares all fields,
// so a piece built elsewhere must leave the same ones unset to count as equal.
std::vector<Piece> Piece::All(PieceKind kind, const EditedMap& map) {
    std::vector<Piece> pieces;
    switch (kind) {
        case PieceKind::Ground:
            for (const auto& [type, info] : DataManager::TileInfoData)
                pieces.push_back({.Kind = kind, .TileType = type});
            break;
        case PieceKind::Object:
            for (const auto& [type, info] : DataManager::InteractionInfoData)
                if (info.Category != ObjectCategory::None && info.IsIn(map.Setup().ModeType))
                    pieces.push_back({.Kind = kind, .InteractionType = type});
            break;
        case PieceKind::Npc:
            for (const auto& [id, npc] : DataManager::NpcBaseData)
                pieces.push_back(
                    {.Kind = kind, .InteractionType = InteractionType::Npc, .InteractionSubType = id});
            break;
        case PieceKind::Decoration:
            // Only the decorations of the map's theme are offered, so the list can differ after a
            // change of theme.
            for (const DecorationData& decoration : ThemeOf(map).DecorationData)
                pieces.push_back({.Kind = kind, .DecorationID = decoration.ID});
            break;
    }
    return pieces;
}

}  // namespace Orvanta

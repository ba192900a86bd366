#pragma once

#include <string>
#include <vector>

#include "data/maps/InteractionType.h"
#include "data/maps/TileType.h"
#include "level/editor/EditedMap.h"

namespace Orvanta {

enum class PieceKind { Ground, Object, Npc, Decoration };

// A kind of ground, object, creature or decoration that players can choose in the palette.
struct Piece {
    PieceKind Kind = PieceKind::Ground;
    Orvanta::TileType TileType = Orvanta::TileType::Block;
    Orvanta::InteractionType InteractionType = Orvanta::InteractionType::MAX;
    std::string InteractionSubType;  // the NpcId of a creature
    int DecorationID = 0;
    friend bool operator==(const Piece&, const Piece&) = default;

    static Piece Of(const PlacedObject& object);  // returns the piece from which the object was placed

    std::string Name() const;
    std::string Description() const;
    std::string IconPath() const;
    std::string VideoPath() const;  // a scene for ObjectClip, such as "leaps Spring"; empty if there is none

    // Returns all pieces of this kind that players can place on the map. The pieces depend on the map's mode
    // and theme.
    static std::vector<Piece> All(PieceKind kind, const EditedMap& map);
};

}  // namespace Orvanta

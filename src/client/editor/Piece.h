#pragma once

#include <string>
#include <vector>

#include "data/maps/InteractionType.h"
#include "data/maps/TileType.h"
#include "level/editor/EditedMap.h"

namespace Orvanta {

// Something that one can build with, as palettes offer it.
struct Piece {
    enum class E { Ground, Object, Npc, Decoration };
    E Kind = E::Ground;
    Orvanta::TileType TileType = Orvanta::TileType::Block;
    Orvanta::InteractionType InteractionType = Orvanta::InteractionType::MAX;
    std::string InteractionSubType;  // which creature
    int DecorationID = 0;
    friend bool operator==(const Piece&, const Piece&) = default;

    static Piece Of(const PlacedObject& object);

    std::string Name() const;
    std::string Help() const;  // what it does to runners
    std::string IconPath() const;
    std::string VideoPath() const;  // that shows it; empty if words say enough

    static std::vector<Piece> All(E kind, const EditedMap& map);  // that its mode and theme know
};

}  // namespace Orvanta

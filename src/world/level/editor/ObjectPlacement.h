#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// Objects are known by the cell that their record names.

// The one that a touch on the cell means: what rides a rail before the rail itself.
std::optional<Vector2Int> GetInteractionOnGrid(const EditedMap& map, Vector2Int cell);
std::vector<Vector2Int> GetInteractionsOnArea(const EditedMap& map, const CellArea& area);

// Puts an object with these settings on the cell. What it covers makes room; starts, goals and rails don't. On the middle of a rail
// it rides. Teleporters and gates come in pairs.
EditResult ConfirmInteractionPlacement(EditedMap& map, const InteractionSave& settings, Vector2Int cell);
// What a drag makes of them: a row or a block of copies, or one that is as large.
EditResult CreateInteractionPlacements(
    EditedMap& map, const InteractionSave& settings, Vector2Int start, Vector2Int end);

// Moves it; who drops it on one of its kind that it can lead to, connects them. Larger ones may be held elsewhere than on their cell.
EditResult ReplaceTargetGrid(
    EditedMap& map, Vector2Int from, Vector2Int to, std::optional<Vector2Int> pointer = {});
// What gets longer or turns takes the place of what lies in its way, as if it came there.
EditResult ApplyInteractionSettings(EditedMap& map, Vector2Int cell, const InteractionSave& settings);
EditResult RotateInteraction(EditedMap& map, Vector2Int cell);
void DuplicateCheckPoint(EditedMap& map, Vector2Int cell);  // the next one of the race, beside it

// The start, and the goal of a time attack, can't be erased.
bool IsPermanent(const EditedMap& map, const PlacedObject& object);
// But for those. A rail takes along what rides it.
void ClearInteractionInfoOnCell(EditedMap& map, Vector2Int cell, bool removeRail = false);

std::vector<Vector2Int> GetSavePoints(const EditedMap& map);  // in their order
void NumberSavePoints(EditedMap& map, const std::vector<Vector2Int>& order);

// What the rules of a mode need: a time attack has one start and a goal, others have neither goal nor, at first, checkpoints.
void SetGameMode(EditedMap& map, ModeType mode);

// --- along rails

bool IsRailPlacementOnGridAvailable(const EditedMap& map, Vector2Int start, Vector2Int end);
EditResult CreateRail(
    EditedMap& map, Vector2Int start, Vector2Int end);  // as fast as the one that it goes on from
// A track of them that passes these cells. A single cell is where one rail begins.
EditResult CreateRails(EditedMap& map, const std::vector<Vector2Int>& way);
// Leads the way on to a hand that has come to this cell, as near to it as rails can be. Where it turns back, so does the way.
// Says what stops it.
EditResult FollowHand(EditedMap& map, std::vector<Vector2Int>& way, Vector2Int hand);
void ChangeRailObjectMode(EditedMap& map, Vector2Int cell);  // rides the other way round
void ChangeRailStartOnTouch(EditedMap& map, Vector2Int cell);

// --- between two objects

using MapLinks = std::vector<MapSetup::Link> MapSetup::*;
inline constexpr MapLinks AllLinks[] = {
    &MapSetup::PathBlockers, &MapSetup::TeleportAreas, &MapSetup::Waygates};
MapLinks LinksOf(InteractionType type);  // none if they lead nowhere
void SetConnection(EditedMap& map, Vector2Int start, Vector2Int end);

}  // namespace Orvanta

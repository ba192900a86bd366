#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// Functions that edit objects. Each object is identified by the cell in its settings, which is usually the
// lower left one of the cells that it covers.

// Returns the cell that identifies the object which the player selects by clicking on `cell`. An object that
// rides a rail takes precedence over the rail.
std::optional<Vector2Int> FindObjectAt(const EditedMap& map, Vector2Int cell);
std::vector<Vector2Int> GetObjectsOnArea(const EditedMap& map, const CellArea& area);

// Places an object on the cell, and removes what it covers, as MakeRoom describes. Fails if the object would
// cover a start or goal. Most objects ride a rail if they are placed in its middle. Teleports and gates are
// placed in pairs.
EditResult ConfirmInteractionPlacement(EditedMap& map, const InteractionSave& settings, Vector2Int cell);
// Places what a drag from `start` to `end` creates. Depending on the kind of object, this is a rectangle full
// of objects, one object with the size of the dragged area, or a single object on `start`.
EditResult CreateInteractionPlacements(
    EditedMap& map, const InteractionSave& settings, Vector2Int start, Vector2Int end);

// Moves an object from one cell to another. If the player drops it on an object with which it can be linked
// or combined, links or combines the two instead. `pointer` is the cell on which the player drops the object.
// It is `to` by default, but can differ, because players can grab a large object at any of its cells.
EditResult ReplaceTargetGrid(
    EditedMap& map, Vector2Int from, Vector2Int to, std::optional<Vector2Int> pointer = {});
// Changes the settings of an object. If the object becomes larger, the other objects that it then covers are
// removed.
EditResult ApplyInteractionSettings(EditedMap& map, Vector2Int cell, const InteractionSave& settings);
EditResult RotateInteraction(EditedMap& map, Vector2Int cell);
// Adds a checkpoint to the right of the one on `cell`. Runners pass the new checkpoint right after that one.
void DuplicateCheckPoint(EditedMap& map, Vector2Int cell);

// True if the object can't be erased: the start, and the goal of a time attack.
bool IsPermanent(const EditedMap& map, const PlacedObject& object);
// Erases the object on the cell, unless it is permanent. Rails are only erased if `removeRail` is true. The
// object that rides the rail is then erased too.
void ClearInteractionInfoOnCell(EditedMap& map, Vector2Int cell, bool removeRail = false);
inline constexpr bool RemoveRail = true;  // a readable argument for `removeRail`

std::vector<Vector2Int> GetSavePoints(const EditedMap& map);  // sorted by their index
// Numbers the save points from 0 on without gaps, and keeps their order.
void RenumberSavePoints(EditedMap& map);
// Numbers the save points after objects have been moved or copied by `offset`, so that they stay in their
// previous order. Copies come last. `originals` are the cells of these objects before the edit.
void RestoreSavePointOrder(EditedMap& map, const std::vector<Vector2Int>& previousOrder,
    const CellSet& originals, Vector2Int offset, bool isCopy);

// Changes the game mode, and removes checkpoints, goals and all starts except the first, since each mode
// needs different ones. A time attack gets a new goal.
void SetGameMode(EditedMap& map, ModeType mode);

// --- rails

bool IsRailPlacementOnGridAvailable(const EditedMap& map, Vector2Int start, Vector2Int end);
// Creates a rail. If it continues another rail, it gets the same speed.
EditResult CreateRail(EditedMap& map, Vector2Int start, Vector2Int end);
// Creates a track of rails that leads through the cells in `track`. If this is a single cell, creates one
// rail that leads from there to the right. If one of the rails can't be placed, the rails before it stay.
EditResult CreateRails(EditedMap& map, const std::vector<Vector2Int>& track);
// Extends `track`, which the player is drawing, towards `pointer`, the cell under the pointer. If the pointer
// goes back, the track gets shorter. If a rail can't be placed, the track ends there, and the reason is
// returned.
EditResult ExtendTrack(EditedMap& map, std::vector<Vector2Int>& track, Vector2Int pointer);
// Reverses the direction of an object that rides a rail.
void ChangeRailObjectMode(EditedMap& map, Vector2Int cell);
// Changes whether an object that rides a rail waits for a runner before it moves.
void ChangeRailStartOnTouch(EditedMap& map, Vector2Int cell);

// --- links between two objects

// Points to one of the lists of links in MapSetup. `setup.*links` is this list in `setup`.
using LinksMember = std::vector<MapSetup::Link> MapSetup::*;
inline constexpr LinksMember AllLinksMembers[] = {
    &MapSetup::PathBlockers, &MapSetup::TeleportAreas, &MapSetup::Waygates};
LinksMember LinksMemberOf(InteractionType type);  // null if such objects can't be linked
void SetConnection(EditedMap& map, Vector2Int start, Vector2Int end);

}  // namespace Orvanta

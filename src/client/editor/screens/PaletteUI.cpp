#include "editor/screens/PaletteUI.h"

#include <algorithm>

#include "core/Text.h"
#include "editor/UserLevelEditorController.h"

namespace Orvanta {

REGISTER_COMPONENT(PaletteUI)

static ObjectCategory CategoryOf(const Piece& piece) {
    return DataManager::InteractionInfoData[piece.InteractionType].Category;
}

void PaletteUI::OnCreated() {
    for (const auto& [category, tab] : _tabs)
        tab.Changed().Add([this, category](bool isOn) {
            if (isOn) ShowCategory(category);
        });
}

void PaletteUI::Open(PieceKind kind) {
    const std::vector<Piece> pieces = Piece::All(kind, Editor().Map());
    const auto lastPiece = _lastPieces.find(kind);
    // The piece that was used last may not be available any more, because this depends on the map's mode and
    // theme.
    const bool isLastAvailable =
        lastPiece != _lastPieces.end() && std::ranges::count(pieces, lastPiece->second) > 0;
    const auto isInFirstTab = [kind](const Piece& piece) {
        constexpr ObjectCategory firstCategory = ObjectCategory::Motion;
        const bool hasCategories = kind == PieceKind::Object;
        return !hasCategories || CategoryOf(piece) == firstCategory;
    };
    const Piece piece = isLastAvailable ? lastPiece->second : *std::ranges::find_if(pieces, isInFirstTab);
    if (!std::ranges::count(_recentButtonSlots, piece)) AddRecentSlot(piece);
    Choose(piece);
    _pieces->ScrollToStart();
}

void PaletteUI::ShowCategory(ObjectCategory category) {
    _category = category;
    Refresh();
    _pieces->ScrollToStart();
}

void PaletteUI::Choose(const Piece& piece) {
    _kind = piece.Kind;
    if (piece.Kind == PieceKind::Object) {
        _category = CategoryOf(piece);
        _tabs.at(_category).SetOn(true);
    }
    _lastPieces.insert_or_assign(piece.Kind, piece);
    Editor().ChoosePiece(piece);
    ShowHelp(piece);
    Chosen.Call();
}

void PaletteUI::ShowHelp(const Piece& piece) const {
    _txtHelp.Set(Format("<b>{0}:</b> {1}", piece.Name(), piece.Description()));
    Self().Play("Help");
}

void PaletteUI::HideHelp() const {
    Self().Stop("Help");
    Self().Play("HelpEnds");
}

// Moves the piece to the end of the recently used ones, or adds it there.
void PaletteUI::AddRecentSlot(const Piece& piece) {
    std::erase(_recentButtonSlots, piece);
    if (_recentButtonSlots.size() == MaxRecentSlotsCount)
        _recentButtonSlots.erase(_recentButtonSlots.begin());
    _recentButtonSlots.push_back(piece);
    Refresh();
    _recent->ScrollTo(_recentButtonSlots.size() - 1);  // not all recent pieces may be visible
}

PaletteSlotData PaletteUI::CreateSlotData(const Piece& piece) {
    const std::optional<Piece>& chosenPiece = Editor().ChosenPiece();
    const bool isChosen = chosenPiece == piece;
    return {.ShownPiece = piece,
        .IsChosen = isChosen,
        .IsFocusStart = isChosen || !chosenPiece,
        .Choose =
            [this](const Piece& chosen) {
                AddRecentSlot(chosen);
                Choose(chosen);
            },
        .ShowHelp = [this](const Piece& hovered) { ShowHelp(hovered); }};
}

void PaletteUI::Refresh() {
    const bool hasCategories = _kind == PieceKind::Object;
    _categories.SetActive(hasCategories);
    std::vector<PaletteSlotData> slots;
    for (const Piece& piece : Piece::All(_kind, Editor().Map()))
        if (!hasCategories || CategoryOf(piece) == _category) slots.push_back(CreateSlotData(piece));
    _pieces->Self().SetSetting("count", double(slots.size()));
    _pieces->SetData(std::move(slots));

    std::vector<PaletteSlotData> recentSlots;
    for (const Piece& piece : _recentButtonSlots) {
        PaletteSlotData& slot = recentSlots.emplace_back(CreateSlotData(piece));
        // Doesn't call AddRecentSlot, because the slots would change places while the player clicks them.
        slot.Choose = [this](const Piece& chosen) { Choose(chosen); };
    }
    _recent->Self().SetSetting("count", double(recentSlots.size()));
    _recent->SetData(std::move(recentSlots));
}

}  // namespace Orvanta

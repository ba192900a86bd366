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

// Returns the last chosen piece of this kind. If there is none, returns the first one that the palette shows.
Piece PaletteUI::FindInitialPiece(PieceKind kind) const {
    const std::vector<Piece> pieces = Piece::All(kind, Editor().Map());
    const auto lastPiece = _lastPieces.find(kind);
    // The last piece may not be available any more, because this depends on the map's mode and theme.
    const bool isLastAvailable =
        lastPiece != _lastPieces.end() && std::ranges::count(pieces, lastPiece->second) > 0;
    if (isLastAvailable) return lastPiece->second;
    if (kind != PieceKind::Object) return pieces.front();
    // Objects are divided into tabs. The first tab is never empty, because it has objects for each mode.
    constexpr ObjectCategory firstTab = ObjectCategory::Motion;
    return *std::ranges::find(pieces, firstTab, CategoryOf);
}

void PaletteUI::Open(PieceKind kind) {
    const Piece piece = FindInitialPiece(kind);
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

PaletteSlotData PaletteUI::CreateSlotData(
    const Piece& piece, std::function<void(const Piece&)> choose) const {
    const std::optional<Piece>& chosenPiece = Editor().ChosenPiece();
    const bool isChosen = chosenPiece == piece;
    return {.ShownPiece = piece,
        .IsChosen = isChosen,
        .MayStartFocus = isChosen || !chosenPiece,
        .Choose = std::move(choose),
        .ShowHelp = [this](const Piece& hovered) { ShowHelp(hovered); }};
}

void PaletteUI::Refresh() {
    ShowPieces();
    ShowRecentPieces();
}

// Shows the pieces of the current kind. Objects are divided into categories, of which only one is shown.
void PaletteUI::ShowPieces() {
    const bool hasCategories = _kind == PieceKind::Object;
    _categories.SetActive(hasCategories);
    const auto addToRecentAndChoose = [this](const Piece& piece) {
        AddRecentSlot(piece);
        Choose(piece);
    };
    std::vector<PaletteSlotData> slots;
    for (const Piece& piece : Piece::All(_kind, Editor().Map())) {
        const bool isShown = !hasCategories || CategoryOf(piece) == _category;
        if (isShown) slots.push_back(CreateSlotData(piece, addToRecentAndChoose));
    }
    _pieces->Self().SetSetting("count", double(slots.size()));
    _pieces->SetData(std::move(slots));
}

// Shows the recently used pieces. A click on one of them doesn't change their order, because the slots would
// then change places under the pointer.
void PaletteUI::ShowRecentPieces() {
    const auto choose = [this](const Piece& piece) { Choose(piece); };
    std::vector<PaletteSlotData> slots;
    for (const Piece& piece : _recentButtonSlots) slots.push_back(CreateSlotData(piece, choose));
    _recent->Self().SetSetting("count", double(slots.size()));
    _recent->SetData(std::move(slots));
}

}  // namespace Orvanta

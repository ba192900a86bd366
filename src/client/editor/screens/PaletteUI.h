#pragma once

#include "data/maps/EditorInfoData.h"
#include "editor/screens/PaletteSlotUI.h"

namespace Orvanta {

// The palette with all pieces of one kind, and with those that the player has used recently.
class PaletteUI final : public View {
public:
    void Open(PieceKind kind);  // also chooses the last used piece of this kind
    void Refresh();
    void HideHelp() const;  // call it when no piece is chosen any more

    Callbacks<> Chosen;  // called when a piece was chosen, by the player or by Open

private:
    static constexpr size_t MaxRecentSlotsCount = 12;

    void OnCreated() override;
    Piece FindInitialPiece(PieceKind kind) const;
    void Choose(const Piece& piece);
    void ShowHelp(const Piece& piece) const;
    void AddRecentSlot(const Piece& piece);
    void ShowCategory(ObjectCategory category);
    // `choose` is called when the player clicks the slot.
    PaletteSlotData CreateSlotData(const Piece& piece, std::function<void(const Piece&)> choose) const;
    void ShowPieces();
    void ShowRecentPieces();

    PieceKind _kind = PieceKind::Ground;
    ObjectCategory _category = ObjectCategory::Motion;
    std::map<PieceKind, Piece> _lastPieces;  // the last chosen piece of each kind
    std::vector<Piece> _recentButtonSlots;   // the oldest first

    ToggleGroup _categories;
    std::map<ObjectCategory, Toggle> _tabs;
    Ref<PaletteListUI> _pieces;
    Ref<RecentListUI> _recent;
    Text _txtHelp;
    BIND(_categories, _tabs, _pieces, _recent, _txtHelp)
};

}  // namespace Orvanta

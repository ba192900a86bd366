#pragma once

#include "data/maps/EditorInfoData.h"
#include "editor/screens/PaletteSlotUI.h"

namespace Orvanta {

// All that one can build with, a kind at a time, and what the player has built with lately.
class PaletteUI final : public View {
public:
    void Open(Piece::E kind);  // and takes the last choice from there
    void Refresh();
    void HideHelp() const;  // of what is no longer in the player's hand

    Callbacks<> Taken;  // it is in the player's hand

private:
    static constexpr size_t MaxRecentSlotsCount = 12;

    void OnCreated() override;
    void Take(const Piece& piece);
    void Look(const Piece& piece) const;
    void AddRecentSlot(const Piece& piece);
    void ShowCategory(ObjectCategory category);
    PaletteSlotData SlotOf(const Piece& piece);

    Piece::E _kind = Piece::E::Ground;
    ObjectCategory _category = ObjectCategory::Motion;
    std::map<Piece::E, Piece> _last;
    std::vector<Piece> _recentButtonSlots;  // the oldest first

    ToggleGroup _categories;
    std::map<ObjectCategory, Toggle> _tabs;
    Ref<PaletteListUI> _pieces;
    Ref<RecentListUI> _recent;
    Text _txtHelp;
    BIND(_categories, _tabs, _pieces, _recent, _txtHelp)
};

}  // namespace Orvanta

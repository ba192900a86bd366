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

void PaletteUI::Open(Piece::E kind) {
    const std::vector<Piece> pieces = Piece::All(kind, Editor().Map());
    const auto last = _last.find(kind);
    const bool isKnown = last != _last.end() && std::ranges::count(pieces, last->second);
    const auto isFirst = [kind](const Piece& piece) {
        return kind != Piece::E::Object || CategoryOf(piece) == ObjectCategory::Motion;
    };
    const Piece piece = isKnown ? last->second : *std::ranges::find_if(pieces, isFirst);
    if (!std::ranges::count(_recentButtonSlots, piece)) AddRecentSlot(piece);
    Take(piece);
    _pieces->ScrollToStart();
}

void PaletteUI::ShowCategory(ObjectCategory category) {
    _category = category;
    Refresh();
    _pieces->ScrollToStart();
}

void PaletteUI::Take(const Piece& piece) {
    _kind = piece.Kind;
    if (piece.Kind == Piece::E::Object) {
        _category = CategoryOf(piece);
        _tabs.at(_category).SetOn(true);
    }
    _last.insert_or_assign(piece.Kind, piece);
    Editor().Take(piece);
    Look(piece);
    Taken.Call();
}

void PaletteUI::Look(const Piece& piece) const {
    _txtHelp.Set(Format("<b>{0}:</b> {1}", piece.Name(), piece.Help()));
    Self().Play("Help");
}

void PaletteUI::HideHelp() const {
    Self().Stop("Help");
    Self().Play("HelpEnds");
}

// Adds the piece at the end of the recent ones.
void PaletteUI::AddRecentSlot(const Piece& piece) {
    std::erase(_recentButtonSlots, piece);
    if (_recentButtonSlots.size() == MaxRecentSlotsCount)
        _recentButtonSlots.erase(_recentButtonSlots.begin());
    _recentButtonSlots.push_back(piece);
    Refresh();
    _recent->ScrollTo(_recentButtonSlots.size() - 1);  // not all recent pieces may be visible
}

PaletteSlotData PaletteUI::SlotOf(const Piece& piece) {
    const std::optional<Piece>& inHand = Editor().InHand();
    return {piece, inHand == piece, !inHand || inHand == piece,
        [this](const Piece& taken) {
            AddRecentSlot(taken);
            Take(taken);
        },
        [this](const Piece& seen) { Look(seen); }};
}

void PaletteUI::Refresh() {
    _categories.SetActive(_kind == Piece::E::Object);
    std::vector<PaletteSlotData> slots, recent;
    for (const Piece& piece : Piece::All(_kind, Editor().Map()))
        if (_kind != Piece::E::Object || CategoryOf(piece) == _category) slots.push_back(SlotOf(piece));
    _pieces->Self().SetSetting("count", double(slots.size()));
    _pieces->SetData(std::move(slots));
    for (const Piece& piece : _recentButtonSlots) {
        recent.push_back(SlotOf(piece));
        // Choosing a recent piece doesn't move it to the end.
        recent.back().Take = [this](const Piece& taken) { Take(taken); };
    }
    _recent->Self().SetSetting("count", double(recent.size()));
    _recent->SetData(std::move(recent));
}

}  // namespace Orvanta

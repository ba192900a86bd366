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
    const auto last = _lastPieces.find(kind);
    const bool canReuseLast = last != _lastPieces.end() && std::ranges::count(pieces, last->second);
    const auto isDefault = [kind](const Piece& piece) {
        return kind != Piece::E::Object || CategoryOf(piece) == ObjectCategory::Motion;
    };
    const Piece piece = canReuseLast ? last->second : *std::ranges::find_if(pieces, isDefault);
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
    if (piece.Kind == Piece::E::Object) {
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

// Adds the piece at the end of the recent ones.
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
    return {piece, chosenPiece == piece, !chosenPiece || chosenPiece == piece,
        [this](const Piece& chosen) {
            AddRecentSlot(chosen);
            Choose(chosen);
        },
        [this](const Piece& hovered) { ShowHelp(hovered); }};
}

void PaletteUI::Refresh() {
    _categories.SetActive(_kind == Piece::E::Object);
    std::vector<PaletteSlotData> slots, recent;
    for (const Piece& piece : Piece::All(_kind, Editor().Map()))
        if (_kind != Piece::E::Object || CategoryOf(piece) == _category)
            slots.push_back(CreateSlotData(piece));
    _pieces->Self().SetSetting("count", double(slots.size()));
    _pieces->SetData(std::move(slots));
    for (const Piece& piece : _recentButtonSlots) {
        recent.push_back(CreateSlotData(piece));
        // Choosing a recent piece doesn't move it to the end.
        recent.back().Choose = [this](const Piece& chosen) { Choose(chosen); };
    }
    _recent->Self().SetSetting("count", double(recent.size()));
    _recent->SetData(std::move(recent));
}

}  // namespace Orvanta

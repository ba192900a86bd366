/*
 * Describes the entries of a mode selection as table rows, found by ID. A row holds text keys,
 * which its methods turn into texts.
 */
#pragma once

#include "data/modes/ModeType.h"
#include "data/tables/Table.h"

namespace Orvanta {

// A mode that players can choose, with its pictures and texts.
struct GameModeSelectionData {
    int ID = Column("id").Counted();
    ModeType Mode = Column("mode");
    std::string bg_path = Column("bg_path");
    std::string icon_path = Column("icon_path");
    std::string title_key = Column("title_key").In(Texts);
    std::string player_count_key = Column("player_count_key").In(Texts);
    std::string video_path = Column("video_path");
    std::string video_desc_key = Column("video_desc_key").In(Texts);

    std::string Title() const;
    std::string PlayerCountDesc() const;
    std::string VideoDesc() const;
};

namespace DataManager {
// The table hides the type of the same name inside DataManager, so code in there writes
// Orvanta::GameModeSelectionData for the type.
inline const Table<GameModeSelectionData, &GameModeSelectionData::ID> GameModeSelectionData{
    "GameModeSelectionData"};
}

}  // namespace Orvanta

#pragma once

#include "lobby/rankings/RankLeaderboardSlotData.h"
#include "lobby/tiers/MmrTierIcon.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

inline constexpr Color TagColor{0.44f, 0.42f, 0.55f};  // of the number behind a name

// The player wants to know more of somebody on the board.
struct RankLeaderboardEvent {
    std::string UserId;
};

class RankLeaderboardSlotUI final : public View {
public:
    using Record = RankLeaderboardSlotData;
    void ApplyData(const RankLeaderboardSlotData& data);

private:
    void OnCreated() override;

    std::string _userId;

    Button _btnSlot;
    Text _rank, _nickName, _mmr;
    Image _portrait;
    Ref<MmrTierIcon> _mmrTierIcon;
    BIND(_btnSlot, _rank, _nickName, _mmr, _portrait, _mmrTierIcon)
};

class RankLeaderboardSlotListUI final : public OVScrollListUI<RankLeaderboardSlotUI> {};

}  // namespace Orvanta

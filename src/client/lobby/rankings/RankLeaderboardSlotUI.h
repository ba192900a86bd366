#pragma once

#include "lobby/rankings/RankLeaderboardSlotData.h"
#include "lobby/tiers/MmrTierIcon.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// The colour of the number in a player's tag, such as "Runner#12".
inline constexpr Color TagColor{0.44f, 0.42f, 0.55f};

// Posted when the player selects somebody in the leaderboard, to see that player's profile.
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

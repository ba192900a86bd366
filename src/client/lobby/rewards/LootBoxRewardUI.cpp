#include "lobby/rewards/LootBoxRewardUI.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/Sounds.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LootBoxRewardUI)

static void PlaySound(SoundName sound) {
    Sounds->Play(sound, SameClipPlayType::StopAndPlay);
}

void LootBoxRewardUI::OnCreated() {
    _btnCanvas.Clicked().Add(*this, &LootBoxRewardUI::OnClickNext);
    _btnClose.Clicked().Add(*this, &LootBoxRewardUI::OnClickSkip);
    Self().When("Finished", [this] { OnSequenceFinished(); });
    Self().When("Back", [this] { OnClickSkip(); });
}

void LootBoxRewardUI::Open(std::vector<LootBoxReward> boxes, std::function<void()> onClose,
    std::vector<RewardSlotData> otherRewards) {
    LootBoxRewardUI* screen = UIManager::Instance().GetUI<LootBoxRewardUI>();
    if (!screen || (boxes.empty() && otherRewards.empty())) return onClose();
    screen->_openedLootBoxes = std::move(boxes);
    screen->_otherRewards = std::move(otherRewards);
    screen->_currentLootBoxIndex = 0;
    screen->_onClose = std::move(onClose);
    UIManager::Instance().OpenUI<LootBoxRewardUI>();
    screen->_btnClose.SetActive(true);  // ShowAllRewards hides it
    if (screen->_openedLootBoxes.empty())
        screen->ShowAllRewards();
    else
        screen->ShowCurrentBox();
}

// ------------------------------------------------------------------------------------------- sequences

void LootBoxRewardUI::Play(Sequence next) {
    Self().Stop(Format("{0}", _currentSequence));
    _currentSequence = next;
    Self().Play(Format("{0}", next));
}

// Called at the end of a sequence. Some sequences lead to the next one without a click.
void LootBoxRewardUI::OnSequenceFinished() {
    switch (_currentSequence) {
        case Sequence::BoxAppear:
        case Sequence::BoxClimb:  // after a roll that has raised the tier
        case Sequence::BoxStay:   // after a roll that hasn't raised the tier
            PlaySound(SoundName::BoxIdle);
            return Play(Sequence::BoxIdle);
        case Sequence::BoxRoll:
            return FinishRoll();
        case Sequence::BoxOpen:
            return ShowNextReward();
        case Sequence::BoxDisappear:
            ++_currentLootBoxIndex;
            return ShowCurrentBox();
        case Sequence::UIClose:
            UIManager::Instance().CloseUI<LootBoxRewardUI>();
            return;
        default:
            return;
    }
}

// A click leads to the next step. It is ignored during the sequences that aren't listed here.
void LootBoxRewardUI::OnClickNext() {
    switch (_currentSequence) {
        case Sequence::BoxAppear:
        case Sequence::BoxIdle:
        case Sequence::BoxStay:
            return RollOrOpenBox();
        case Sequence::BoxOpen:
        case Sequence::ShowReward:
            return ShowNextRewardOrBox();
        case Sequence::ShowAllRewards:
            return FlyRewardsAndClose();
        default:
            return;
    }
}

void LootBoxRewardUI::OnClickSkip() {
    if (_currentSequence == Sequence::ShowAllRewards) return FlyRewardsAndClose();
    if (_currentSequence != Sequence::UIClose) ShowAllRewards();
}

// ----------------------------------------------------------------------------------------------- boxes

void LootBoxRewardUI::ShowCurrentBox() {
    _currentRewardIndex = 0;
    _displayedBox = MatchLootBox(CurrentChest().Tier, CurrentChest().RollCount);
    Self().SetSetting("rolls", _displayedBox.RollCount());
    ShowTier();
    PlaySound(SoundName::BoxAppears);
    Play(Sequence::BoxAppear);
}

// Shows the tier that the box has reached so far, and whether the next click rolls or opens the box.
void LootBoxRewardUI::ShowTier() {
    const RarityType rarity = GetRarity(_displayedBox.ShowingTier());
    Self().SetSetting("rarity", int(rarity));
    Self().SetSetting("rollsLeft", _displayedBox.RollsLeft());
    _txtCurrentItemName.Set(Upper(LocalizationManager::Get(Lower(Format("skin_ui_tier_{0}", rarity)))));
    _txtCurrentItemType.Set("");
    _txtNext.Set(LocalizationManager::Get(_displayedBox.RollsLeft() > 0 ? "loot_box_roll" : "loot_box_open"));
}

// A box that was won in a race can be rolled for a better tier before it opens; see MatchLootBox.
void LootBoxRewardUI::RollOrOpenBox() {
    const bool canRoll = _displayedBox.RollsLeft() > 0;
    PlaySound(canRoll ? SoundName::BoxRolls : SoundName::BoxOpens);
    Play(canRoll ? Sequence::BoxRoll : Sequence::BoxOpen);
}

// Shows whether the roll has raised the box's tier.
void LootBoxRewardUI::FinishRoll() {
    const bool hasRaisedTier = _displayedBox.Roll();
    ShowTier();
    if (!hasRaisedTier) return Play(Sequence::BoxStay);
    constexpr float pitchPerTier = 0.12f;  // the sound is higher for better tiers
    const float pitch = 1 + pitchPerTier * float(_displayedBox.ShowingTier());
    Sounds->Play(SoundName::BoxClimbs, Object(), SameClipPlayType::StopAndPlay, pitch);
    Play(Sequence::BoxClimb);
}

// --------------------------------------------------------------------------------------------- rewards

static SoundName SoundOf(ContentType type) {
    if (type == ContentType::Gold) return SoundName::Gain;
    return type == ContentType::RunnerMaterial ? SoundName::Material : SoundName::Reward;
}

void LootBoxRewardUI::ShowNextReward() {
    const std::vector<RewardSlotData>& rewardsInBox = CurrentChest().SlotDataList;
    if (rewardsInBox.empty()) return;  // an empty box stays open until the next click
    const RewardSlotData& reward = rewardsInBox[_currentRewardIndex];
    ++_currentRewardIndex;
    Self().SetSetting("rewardRarity", int(reward.RarityType));
    _rewardSingleSlot->ShowReward(reward);
    _txtCurrentItemName.Set(DataManager::ContentData[reward.ContentId].ContentName());
    _txtCurrentItemType.Set(reward.TypeText());
    _txtNext.Set(LocalizationManager::Get("btn_next"));
    PlaySound(SoundOf(reward.ContentType));
    Play(Sequence::ShowReward);
}

// Shows the next reward in the current box. When the player has seen all of them, continues with the next box
// or, after the last box, with the list of all rewards.
void LootBoxRewardUI::ShowNextRewardOrBox() {
    const bool isBoxDone = IsLastContent();
    if (!isBoxDone) return ShowNextReward();
    if (IsLastChest()) return ShowAllRewards();
    Play(Sequence::BoxDisappear);  // then the next box appears
}

// Shows the contents of all boxes and the other rewards in a list. The background has the colour of the best
// box.
void LootBoxRewardUI::ShowAllRewards() {
    std::vector<RewardSlotData> allRewards = _otherRewards;
    RarityType bestRarity = RarityType::Common;
    for (const LootBoxReward& box : _openedLootBoxes) {
        allRewards.insert(allRewards.end(), box.SlotDataList.begin(), box.SlotDataList.end());
        bestRarity = std::max(bestRarity, GetRarity(box.Tier));
    }
    allRewards = MergeAndSortRewards(allRewards);
    Self().SetSetting("rarity", int(bestRarity));
    Self().SetSetting("boxes", double(_openedLootBoxes.size()));
    Self().SetSetting("rewards", double(allRewards.size()));
    _scroll->SetData(std::move(allRewards));
    _btnClose.SetActive(false);  // there are no more boxes to skip
    // The list's title replaces the name of the last reward.
    _txtCurrentItemName.Set(LocalizationManager::Get("reward_title"));
    _txtCurrentItemType.Set("");
    _txtNext.Set(LocalizationManager::Get("btn_ok"));
    PlaySound(SoundName::Reward);
    Play(Sequence::ShowAllRewards);
}

void LootBoxRewardUI::FlyRewardsAndClose() {
    for (const LootBoxSlotUI* slot : _scroll->Object().GetAll<LootBoxSlotUI>()) slot->FlyToLobby();
    Play(Sequence::UIClose);
}

void LootBoxRewardUI::OnClose() {
    // Resets _onClose first, because the callback may open this screen again.
    const std::function<void()> onClose = std::exchange(_onClose, {});
    if (onClose) onClose();
}

}  // namespace Orvanta

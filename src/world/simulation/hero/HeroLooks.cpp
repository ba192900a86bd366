#include "animation/Animator.h"
#include "core/Text.h"
#include "data/buffs/BuffType.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemData.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/Sounds.h"
#include "match/hud/HpBarUI.h"
#include "match/hud/HudEvents.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "match/players/PlayerManager.h"
#include "match/pools/ShowEffect.h"
#include "objects/GameObject.h"
#include "show/Unseen.h"
#include "show/Visual.h"
#include "show/WorldText.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/stats/StatsStorage.h"
#include "tasks/Waits.h"
#include "view/CameraRig.h"

// Strings that begin with an underscore, such as "_Stealth", name properties of the runner's model.
// Properties that a model doesn't have are ignored.

namespace Orvanta {

template <class Value>
void OVHeroController::SetModelProperty(std::string_view name, Value value) {
    for (Visual* visual : _animator->Object().GetAll<Visual>(Inactive::Include)) visual->Set(name, value);
}

// -------------------------------------------------------------------------------- own runner and others

static constexpr Color _characterNameColorPalette[] = {
    {1, 0.84f, 0.36f, 1}, {0.82f, 0.66f, 1, 1}, {1, 0.42f, 0.32f, 1}, {0.3f, 0.85f, 0.42f, 1}};

// Returns the colour in which other players see this player's effects.
Color OVHeroController::GetPlayerColor() const {
    return _characterNameColorPalette[size_t(GetPlayerRef().Id()) % std::size(_characterNameColorPalette)];
}

// Sets what looks different for the player's own runner and for the other runners.
void OVHeroController::DistinguishOwnRunner() {
    const bool isOwnRunner = HasInputAuthority();
    static constexpr struct {
        std::string_view Name;
        float Own, Other;
    } looks[] = {
        {"_UseMyCharacterOutlineColor", 1, 0},
        {"_IsMyCharacter", 1, 0},
        {"_IsOtherPlayer", 0, 1},
        {"_USEDOTTEX_ON", 0, 1},
    };
    for (const auto& look : looks) SetModelProperty(look.Name, isOwnRunner ? look.Own : look.Other);
    SetStencilTest();

    if (_hpBarUI) _hpBarUI->IsMyHero = isOwnRunner;
    ShowHpUI(/*on=*/true);
    UpdatePlayerNameText();
    SetTrailEffect();
}

// Sets up a stencil test that keeps the other runners from covering the player's own runner. The own runner
// is drawn first and marks its pixels. The others are drawn later, and only where there is no mark. This has
// no effect yet, because the current models don't have the properties that are set here.
void OVHeroController::SetStencilTest() {
    const bool isOwnRunner = HasInputAuthority();
    constexpr float mark = 1;
    constexpr float drawAlways = 8, drawIfNotMarked = 6;  // values of _StencilComp
    constexpr float keepMark = 0, setMark = 2;  // values of _StencilPass, _StencilFail and _StencilZFail
    SetModelProperty("_Stencil", mark);
    SetModelProperty("_StencilComp", isOwnRunner ? drawAlways : drawIfNotMarked);
    SetModelProperty("_StencilPass", isOwnRunner ? setMark : keepMark);
    SetModelProperty("_StencilFail", keepMark);
    SetModelProperty("_StencilZFail", isOwnRunner ? setMark : keepMark);
    SetModelProperty("_RenderQueue", isOwnRunner ? 2501.f : 2502.f);  // lower numbers are drawn first
}

void OVHeroController::UpdatePlayerNameText() {
    if (!_playerNameText) return;
    const Participant* player = PlayerManager::Get(GetPlayerRef());
    const std::string name = player ? std::string(player->PlayerName) : "";
    _playerNameText->Text = name.empty() ? Format("P{0}", GetPlayerRef().Raw) : name;
    constexpr size_t ownColor = 0, colorOfOthers = 1;
    _playerNameText->Tint = _characterNameColorPalette[HasInputAuthority() ? ownColor : colorOfOthers];
}

// Creates the trail of the player's own runner. The trail is hidden until ShowTrail shows it.
void OVHeroController::SetTrailEffect() {
    if (HasInputAuthority() && !_trailEffect) {
        _trailEffect = ShowEffect("VP_vfx_ch_trail", _animator->Object());
        if (_trailEffect) _trailEffect->SetLocalScale(Vector3::One() * 0.5f);
    }
    if (_trailEffect) _trailEffect->SetActive(false);
}

// Shows the trail of the player's own runner while the runner is fast.
void OVHeroController::ShowTrail() {
    if (!_trailEffect || !HasInputAuthority()) return;
    const bool isFast = _animator->Get("TrailEffect") > 0;
    _trailEffect->SetActive(isFast);
}

// Hides the runner, or shows it again if `on` is false. The runner's own player still sees the name and the
// health over the runner.
void OVHeroController::Hide(bool on) {
    for (Visual* visual : _animator->Object().GetAll<Visual>(Inactive::Include)) visual->SetEnabled(!on);
    EffectTransform().GetOrAdd<Unseen>().SetEnabled(on);  // hides effects on the runner too
    if (IsSpawned() && HasInputAuthority()) return;
    if (_playerNameText) _playerNameText->Object().SetActive(!on);
    ShowHpUI(!on);
}

// ------------------------------------------------------------------------------------------------ buffs

void OVHeroController::ShowBuff(BuffType type, bool on) {
    using enum BuffType;
    switch (type) {
        case SuperArmor:
            SetBuffMaterial(SuperArmor, on);
            break;
        case Stealth:
            if (HasInputAuthority())
                SetBuffMaterial(Stealth, on);
            else
                Hide(on);
            break;
        case Parry:
            // The blinking ends by itself after the parry. Don't end it here, because the runner may also be
            // invincible.
            if (on) BlinkEffect();
            break;
        case Invincible:
            if (on)
                BlinkEffect();
            else
                CancelBlinkEffect();
            break;
        default:
            break;
    }
}

void OVHeroController::SetBuffMaterial(BuffType type, bool on) {
    using enum BuffType;
    if (type == SuperArmor) SetModelProperty("_Candy", on ? 1.f : 0.f);
    if (type == Stealth) SetModelProperty("_Stealth", on ? 1.f : 0.f);
    if (type == Invincible) SetModelProperty("_Color", Color{1, 1, 1, on ? 0.1f : 1.f});
}

void OVHeroController::BlinkEffect() {
    _blink.Stop();
    _blink = Blink();
}

void OVHeroController::CancelBlinkEffect() {
    _blink.Stop();
    SetBuffMaterial(BuffType::Invincible, /*on=*/false);
}

// Blinks while the runner is parrying or invincible.
Routine OVHeroController::Blink() {
    using enum BuffType;
    do {
        SetBuffMaterial(Invincible, /*on=*/true);
        co_await Delay(_blinkEffectDuration);
        SetBuffMaterial(Invincible, /*on=*/false);
        co_await Delay(_blinkEffectDuration);
    } while (IsSpawned() && (HasNetworkBuff(Parry) || HasNetworkBuff(Invincible)));
}

// ---------------------------------------------------------------------------------------------- flashes

void OVHeroController::HitEffect() {
    if (HasInputAuthority()) Cameras().Shake(_damageShake);
    _hitFlash.Stop();
    _hitFlash = Flash("_HitBlink");
}

void OVHeroController::LifeOrbAcquisitionEffect() {
    FlashOrb("_GetLifeOrb");
}

void OVHeroController::ManaOrbAcquisitionEffect() {
    FlashOrb("_GetManaOrb");
}

// Flashes the model in the colour of an orb. If the flash for a previous orb is still on, ends it.
void OVHeroController::FlashOrb(std::string_view property) {
    _orbFlash.Stop();
    SetModelProperty("_GetLifeOrb", 0.f);
    SetModelProperty("_GetManaOrb", 0.f);
    _orbFlash = Flash(property);
}

// Sets a property of the model to 1 for a moment.
Routine OVHeroController::Flash(std::string_view property) {
    SetModelProperty(property, 1.f);
    co_await Delay(_hitEffectDuration);
    SetModelProperty(property, 0.f);
}

void OVHeroController::EndVisualEffects() {
    _hitFlash.Stop();
    _orbFlash.Stop();
    for (const std::string_view flash : {"_HitBlink", "_GetLifeOrb", "_GetManaOrb"})
        SetModelProperty(flash, 0.f);
    Hide(/*on=*/false);
    SetBuffMaterial(BuffType::Stealth, /*on=*/false);
    SetBuffMaterial(BuffType::SuperArmor, /*on=*/false);
    CancelBlinkEffect();
}

// Poses for the winner's close-up, in which game time almost stops. So the animation uses real time, and
// flashes end now: they would stay visible for the whole close-up.
void OVHeroController::Celebrate() {
    EndVisualEffects();
    SetModelProperty("_USEDOTTEX_ON", 0.f);                           // opaque
    if (_playerNameText) _playerNameText->Object().SetActive(false);  // the close-up's screen shows the name
    Object().SetRotation(Quaternion::FromEuler({0, 180}));            // faces the camera
    _animator->UnscaledTime = true;
    _animator->SetTrigger("Victory");
}

// Hides this runner during the close-up of the winner. At a goal, the other runners are so close to the
// winner that they would cover the winner.
void OVHeroController::HideInCloseUp() {
    Hide(/*on=*/true);
    if (_playerNameText) _playerNameText->Object().SetActive(false);
}

// ------------------------------------------------------------------------------ displays over the head

void OVHeroController::ShowHpUI(bool on) {
    if (_hpBarUI) _hpBarUI->Object().SetActive(on);
}

void OVHeroController::UpdateHpUI() {
    const float maxHp = Stats().GetValue(StatType::MaxHp);
    if (_hpBarUI) _hpBarUI->RefreshUI(CurrentHp, maxHp, !HasNetworkBuff(BuffType::Stealth));
    RacePositionPlayerUIEvent::Trigger(
        RacePositionPlayerUIEvent::E::UpdateHp, GetPlayerRef(), maxHp > 0 ? CurrentHp / maxHp : 0);
}

// Shows an emoji over the runner: the emoji of the hero if the runner has hit another agent, or the icon of
// an item.
void OVHeroController::ActiveEmoji(EmojiType type, int itemId) {
    if (!_emojiUI) return;
    const HeroData* hero = DataManager::GetHero(DataID);
    const ItemData* item = DataManager::Items.Find(itemId);
    if (type == EmojiType::HitAction && hero) _emojiUI->Show(hero->HitActionEmojiPath, HasInputAuthority());
    if (type == EmojiType::Item && item) _emojiUI->Show(item->IconPath, HasInputAuthority());
}

// The text that appears over a runner who has hit another one.
struct HitText {
    std::string_view Key;
    Color Tint;
};

// Parses the key of a text, with or without a colour: "ouch_key|#ff8800".
static HitText ParseHitText(std::string_view keyAndColor) {
    const size_t separator = keyAndColor.find('|');
    if (separator == keyAndColor.npos) return {.Key = keyAndColor, .Tint = Color()};
    constexpr Color transparent{0, 0, 0, 0};
    return {.Key = keyAndColor.substr(0, separator),
        .Tint = ColorFromText(keyAndColor.substr(separator + 1)).value_or(transparent)};
}

// Called when an agent has hit another one. If this runner is the attacker, shows the text and the emoji of
// its hero.
void OVHeroController::OnEvent(const HitActionEvent& event) {
    const bool isAttacker = event.PlayerRef == GetPlayerRef();
    const HeroData* hero = DataManager::GetHero(DataID);
    if (!isAttacker || !hero) return;
    const HitText text = ParseHitText(hero->HitActionText);
    if (this == Local->Get()) Sounds->Play(SoundName::Hit, SameClipPlayType::StopAndPlay);
    constexpr float height = 2, seconds = 1;
    const Vector3 aboveRunner = EffectTransform().Position() + Vector3::Up() * height;
    WorldEffectTextUIEvent::Trigger(
        WorldEffectTextUIEvent::E::Show, aboveRunner, LocalizationManager::Get(text.Key), text.Tint, seconds);
    constexpr int noItemId = 0;
    ActiveEmoji(EmojiType::HitAction, noItemId);
}

}  // namespace Orvanta

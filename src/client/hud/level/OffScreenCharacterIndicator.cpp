#include "hud/level/OffScreenCharacterIndicator.h"

#include <algorithm>
#include <cmath>

#include "core/Angle.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "hud/level/OnScreen.h"
#include "level/objects/OVCrown.h"
#include "match/hud/OffScreenIndicator.h"
#include "match/players/PlayerManager.h"
#include "presentation/AtlasManager.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

REGISTER_COMPONENT(OffScreenCharacterIndicator)

static constexpr float Size = 120,  // width and height of an indicator
    TopLimit = 270;                 // from the middle of the screen to the upper limit for indicators

bool OffScreenCharacterIndicator::IsInView(const OVHeroController& runner) {
    constexpr float body = 40;  // half of a runner's width
    return OnScreen(runner.Object().Position() + Vector3::Up()).IsInView(body);
}

void OffScreenCharacterIndicator::Show(
    const OVHeroController& owner, Vector3 from, std::vector<TakenPlace>& taken) {
    const bool isShown = !IsInView(owner);
    Self().SetActive(isShown);
    if (!isShown) return;
    const Participant* player = PlayerManager::Get(owner.GetPlayerRef());
    SetIcon(owner.DataID, player ? player->SkinID : 0);
    _crown.SetActive(OVCrown::IsWornBy(owner.GetPlayerRef()));
    PointTo(owner.Object().Position(), from, taken);
}

void OffScreenCharacterIndicator::Show(
    const OffScreenIndicator& thing, Vector3 from, std::vector<TakenPlace>& taken) {
    const Vector3 place = thing.Object().Position();
    const bool isShown = !OnScreen(place).IsInView(0);
    Self().SetActive(isShown);
    if (!isShown) return;
    _icon.Set(AtlasManager::GetSprite(thing.Icon));
    _crown.SetActive(false);
    PointTo(place, from, taken);
}

void OffScreenCharacterIndicator::PointTo(Vector3 place, Vector3 from, std::vector<TakenPlace>& taken) {
    const Vector2 direction = (place - from).xy();
    _rotationBase.SetRotation(AngleOf(direction));
    const Vector2 point = FindFreePoint(Camera::Screen * 0.5f + GetIndicatorPosition(direction), taken);
    taken.push_back({point, {Size, Size}});
    Self().SetScreenPoint(point);
}

// Shows the runner's skin, or the hero if the skin is unknown.
void OffScreenCharacterIndicator::SetIcon(int heroId, int skinId) {
    const std::pair shown{heroId, skinId};
    if (_shown == shown) return;
    _shown = shown;
    const CharacterSkinData* skin = DataManager::GetSkin(skinId, heroId);
    const HeroData* hero = DataManager::GetHero(heroId);
    _icon.Set(AtlasManager::GetSprite(skin   ? skin->PortraitPath
                                      : hero ? hero->IngameRacePosition_PortraitPath
                                             : ""));
}

// Returns a point near the edge of the screen, but below the runners at the top.
Vector2 OffScreenCharacterIndicator::GetIndicatorPosition(Vector2 direction) {
    constexpr float inset = 0.85f;
    const Vector2 half = Camera::Screen * 0.5f;
    if (direction == Vector2()) return {};
    const float toEdge = 1 / std::max(std::abs(direction.x) / half.x, std::abs(direction.y) / half.y);
    const Vector2 edge = direction * toEdge * inset;
    return {edge.x, std::min(edge.y, TopLimit)};
}

Vector2 OffScreenCharacterIndicator::FindFreePoint(Vector2 point, const std::vector<TakenPlace>& taken) {
    const auto isFree = [&](Vector2 at) {
        const bool isOnScreen = at.y >= Size / 2 && at.y <= Camera::Screen.y * 0.5f + TopLimit;
        return isOnScreen && std::ranges::none_of(taken, [&](const TakenPlace& other) {
            const Vector2 apart = at - other.Middle;
            return std::abs(apart.x) < (Size + other.Size.x) / 2 &&
                   std::abs(apart.y) < (Size + other.Size.y) / 2;
        });
    };
    constexpr float step = 10;
    for (float distance = 0; distance < Camera::Screen.y; distance += step)
        for (const float offset : {distance, -distance})
            if (isFree({point.x, point.y + offset})) return {point.x, point.y + offset};
    return point;
}

}  // namespace Orvanta

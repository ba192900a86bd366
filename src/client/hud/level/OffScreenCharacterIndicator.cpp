/*
 * Places an indicator near the edge of the screen for a target that is out of view. Show decides
 * whether the indicator appears and chooses its picture, then PointTo turns the direction from the
 * local runner into a preferred point, and FindFreePoint moves that point up or down until nothing
 * overlaps. The list of covered areas is shared by the indicators of a frame, so the order of the
 * calls decides which one gets the better place.
 */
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

static constexpr float Size = 120;                  // width and height of an indicator
// Limits both the preferred point and the places that FindFreePoint tries, so avoiding an overlap
// can't push an indicator above it.
static constexpr float MaxHeightAboveMiddle = 270;  // of an indicator, above the middle of the screen

// Tests a point one unit above the runner's position. The runner counts as visible until that
// point is a full radius outside: at x = -39 it is still in view, at x = -40 it isn't.
bool OffScreenCharacterIndicator::IsInView(const OVHeroController& runner) {
    constexpr float radius = 40;  // half of a runner's width
    return OnScreen(runner.Object().Position() + Vector3::Up()).IsInView(radius);
}

void OffScreenCharacterIndicator::Show(
    const OVHeroController& runner, Vector3 localPosition, std::vector<CoveredArea>& covered) {
    const bool isShown = !IsInView(runner);
    Self().SetActive(isShown);
    // A hidden indicator must return before PointTo, or it would reserve a place that the others
    // then avoid for nothing.
    if (!isShown) return;
    const Participant* player = PlayerManager::Get(runner.GetPlayerRef());
    SetIcon(runner.DataID, player ? player->SkinID : 0);
    _crown.SetActive(OVCrown::IsWornBy(runner.GetPlayerRef()));
    PointTo(runner.Object().Position(), localPosition, covered);
}

void OffScreenCharacterIndicator::Show(
    const OffScreenIndicator& object, Vector3 localPosition, std::vector<CoveredArea>& covered) {
    const Vector3 position = object.Object().Position();
    const bool isShown = !OnScreen(position).IsInView(/*radius=*/0);
    Self().SetActive(isShown);
    if (!isShown) return;
    // This doesn't update _shownIds, so one indicator must serve either runners or objects. If it
    // switched back to the same runner, SetIcon would keep the object's picture. IndicatorCanvas
    // has a separate set for each kind.
    _icon.Set(AtlasManager::GetSprite(object.Icon));
    _crown.SetActive(false);
    PointTo(position, localPosition, covered);
}

void OffScreenCharacterIndicator::PointTo(
    Vector3 target, Vector3 localPosition, std::vector<CoveredArea>& covered) {
    // Measured from the local runner, not from the middle of the screen, and without depth.
    const Vector2 direction = (target - localPosition).xy();
    _rotationBase.SetRotation(AngleOf(direction));
    const Vector2 preferredPoint = Camera::Screen * 0.5f + GetIndicatorPosition(direction);
    const Vector2 point = FindFreePoint(preferredPoint, covered);
    covered.push_back({point, {Size, Size}});
    Self().SetScreenPoint(point);
}

// Shows the runner's skin, or the hero if the skin is unknown.
void OffScreenCharacterIndicator::SetIcon(int heroId, int skinId) {
    const std::pair ids{heroId, skinId};
    // Show runs every frame, but the lookups below are only needed when the hero or the skin
    // changes.
    if (_shownIds == ids) return;
    _shownIds = ids;
    std::string_view portrait;
    if (const CharacterSkinData* skin = DataManager::GetSkin(skinId, heroId))
        portrait = skin->PortraitPath;
    else if (const HeroData* hero = DataManager::GetHero(heroId))
        portrait = hero->IngameRacePosition_PortraitPath;
    _icon.Set(AtlasManager::GetSprite(portrait));
}

// Returns a point near the edge of the screen, but below the portraits of the runners at the top.
Vector2 OffScreenCharacterIndicator::GetIndicatorPosition(Vector2 direction) {
    constexpr float inset = 0.85f;  // fraction of the way from the middle of the screen to its edge
    const Vector2 halfScreen = Camera::Screen * 0.5f;
    // A target exactly at the local runner has no direction, and the division below would have a
    // divisor of zero.
    if (direction == Vector2()) return {};
    // Stretches the direction until it touches the nearer edge. On a screen of 1920 by 1080, the
    // direction {2, 1} is scaled by 480 to {960, 480}. The inset makes that {816, 408}, and the
    // height limit {816, 270}.
    const float scaleToEdge =
        1 / std::max(std::abs(direction.x) / halfScreen.x, std::abs(direction.y) / halfScreen.y);
    const Vector2 position = direction * scaleToEdge * inset;
    return {position.x, std::min(position.y, MaxHeightAboveMiddle)};
}

// Areas that only touch don't overlap: two indicators whose middles are exactly 120 apart in
// height can both stay.
static bool Overlaps(Vector2 indicatorMiddle, const CoveredArea& area) {
    const Vector2 offset = indicatorMiddle - area.Middle;
    return std::abs(offset.x) < (Size + area.Size.x) / 2 && std::abs(offset.y) < (Size + area.Size.y) / 2;
}

Vector2 OffScreenCharacterIndicator::FindFreePoint(Vector2 point, const std::vector<CoveredArea>& covered) {
    const auto isFree = [&covered](Vector2 candidate) {
        // Keeps the whole indicator above the lower edge of the screen.
        const float lowerLimit = Size / 2;
        const float upperLimit = Camera::Screen.y * 0.5f + MaxHeightAboveMiddle;
        const bool isWithinLimits = candidate.y >= lowerLimit && candidate.y <= upperLimit;
        const auto overlaps = [candidate](const CoveredArea& area) { return Overlaps(candidate, area); };
        return isWithinLimits && std::ranges::none_of(covered, overlaps);
    };
    constexpr float step = 10;
    // Tries 0, 10 up, 10 down, 20 up and so on, so the higher place wins at equal distance. If
    // another indicator is already at the point, the first free place is 120 above it, or 120
    // below if that exceeds the upper limit.
    for (float distance = 0; distance < Camera::Screen.y; distance += step)
        for (const float offset : {distance, -distance}) {
            const Vector2 candidate{point.x, point.y + offset};
            if (isFree(candidate)) return candidate;
        }
    return point;
}

}  // namespace Orvanta

#include "hud/level/OffScreenCharacterIndicator.h"

#include <cmath>
#include <numbers>

#include "data/heroes/HeroData.h"
#include "hud/level/OnScreen.h"
#include "level/objects/OVCrown.h"
#include "presentation/AtlasManager.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

REGISTER_COMPONENT(OffScreenCharacterIndicator)

bool OffScreenCharacterIndicator::IsInView(const OVHeroController& runner) {
    constexpr float body = 40;  // half of his width
    return OnScreen(runner.Object().Position() + Vector3::Up()).IsInView(body);
}

void OffScreenCharacterIndicator::Show(
    const OVHeroController& owner, Vector3 from, std::vector<Vector2>& taken) {
    const bool isShown = !IsInView(owner);
    Self().SetActive(isShown);
    if (!isShown) return;
    SetIcon(owner.DataID);
    _crown.SetActive(OVCrown::IsWornBy(owner.GetPlayerRef()));
    const Vector2 way = (owner.Object().Position() - from).xy();
    _rotationBase.SetRotation(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
    constexpr float size = 120;
    Vector2 point = GetIndicatorPosition(way);
    for (const Vector2& other : taken)
        if ((point - other).Length() < size) point.y = other.y - size;
    taken.push_back(point);
    Self().SetScreenPoint(Camera::Screen * 0.5f + point);
}

void OffScreenCharacterIndicator::SetIcon(int heroId) {
    if (std::exchange(_heroId, heroId) == heroId) return;
    const HeroData* hero = DataManager::GetHero(heroId);
    _icon.Set(AtlasManager::GetSprite(hero ? hero->IngameRacePosition_PortraitPath : ""));
}

// Near the edge, but below the race's bar.
Vector2 OffScreenCharacterIndicator::GetIndicatorPosition(Vector2 way) {
    constexpr float inset = 0.85f, belowBar = 270;
    const Vector2 half = Camera::Screen * 0.5f;
    if (way == Vector2()) return {};
    const float toEdge = 1 / std::max(std::abs(way.x) / half.x, std::abs(way.y) / half.y);
    const Vector2 edge = way * toEdge * inset;
    return {edge.x, std::min(edge.y, belowBar)};
}

}  // namespace Orvanta

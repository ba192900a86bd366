#include "interfaces/ScreenEffects.h"

#include <algorithm>

#include "app/GameWindow.h"
#include "collision/Collider.h"
#include "core/Clock.h"
#include "data/effects/EffectData.h"
#include "events/EventBus.h"
#include "hud/level/OnScreen.h"
#include "presentation/AtlasManager.h"
#include "presentation/IBaseUI.h"
#include "simulation/OV.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

namespace {

// Base class of pictures that follow an object or a position in the level. Hiding such a picture destroys it.
class EffectUIObject : public View, Listener<FrameEndedEvent> {
protected:
    virtual void Follow() = 0;

private:
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override {
        StopListening();
        Object().Destroy();
    }
    void OnEvent(const FrameEndedEvent&) override { Follow(); }
};

// The picture of a short effect, such as the hit of a snipe shot, at a position in the level or on an object.
class SnipeShotEffectUI final : public EffectUIObject {
public:
    void Show(const EffectUIData& effect, const Vector3& at, GameObject* on) {
        _picture.Set(AtlasManager::GetSprite(effect.Path));
        const OnScreen middle(at), corner(at + effect.ParticleScale * 0.5f);
        Self().SetSize((corner.Point - middle.Point) * 2);
        _initialScale = middle.Scale;
        _endTime = Time().Now() + effect.LifeTime;
        _position = at;
        _hasTarget = on;
        _target = on;
        Follow();
    }

private:
    void Follow() override {
        const bool isTargetDestroyed = _hasTarget && !_target;
        if (isTargetDestroyed || Time().Now() > _endTime) return Self().SetActive(false);
        if (_target) _position = _target->Position();
        const OnScreen onScreen(_position);
        Self().SetScreenPoint(onScreen.Point);
        Self().SetScale(onScreen.Scale / _initialScale);
    }

    Image _picture;
    BIND(_picture)

    Vector3 _position;
    float _initialScale = 1;
    Ref<GameObject> _target;  // null without a target, or if the target was destroyed
    bool _hasTarget = false;
    double _endTime = 0;
};
REGISTER_COMPONENT(SnipeShotEffectUI)

// Base class of effects at the head of an agent. An effect ends with its buff, when the agent dies, or when
// the race is decided.
class AgentEffectUI : public EffectUIObject {
public:
    void SetTarget(Agent& target) {
        _targetAgent = &target;
        Follow();
    }

private:
    void Follow() override {
        const bool isOver = !_targetAgent || _targetAgent->IsDead() || IsDecided(OV::CurrentPhase());
        if (isOver) return Self().SetActive(false);
        const GameObject& body = _targetAgent->Object();
        const CapsuleCollider* shape = body.Get<CapsuleCollider>();
        PlaceAtHead(OnScreen(body.Position() + Vector3{0, shape ? shape->Height() : 1}));
    }
    virtual void PlaceAtHead(const OnScreen& head) = 0;

    Ref<Agent> _targetAgent;
};

class BuffEffectUI final : public AgentEffectUI {
public:
    void SetPicture(std::string_view path) const { _picture.Set(AtlasManager::GetSprite(path)); }

private:
    void PlaceAtHead(const OnScreen& head) override {
        Self().SetScreenPoint(head.Point);
        Self().SetScale(head.Scale);
    }

    Image _picture;
    BIND(_picture)
};
REGISTER_COMPONENT(BuffEffectUI)

// Darkens the screen except for the surroundings of the target.
class BlindEffectUI final : public AgentEffectUI {
public:
    void SetBlind(float normalizedLevel) const {
        constexpr float maxSize = 768, minSize = 256;  // of the visible surroundings, in screen points
        const float size = Lerp(maxSize, minSize, std::clamp(normalizedLevel, 0.f, 1.f));
        _blindRt.SetSize({size, size});
    }

private:
    void PlaceAtHead(const OnScreen& head) override { _blindRt.SetScreenPoint(head.Point); }

    Widget _blindRt;
    BIND(_blindRt)
};
REGISTER_COMPONENT(BlindEffectUI)

class ScreenEffectsUI final : public IBaseUI, ScreenEffectInterface {
    bool IsAlwaysThere() const override { return true; }
    void OnEnabled() override { ScreenEffects.Plug(*this); }
    void OnDisabled() override { ScreenEffects.Unplug(); }

    GameObject* ShowAboveHead(std::string_view path, Agent& target) override {
        BuffEffectUI& mark = View::Create<BuffEffectUI>(&Object());
        mark.SetPicture(path);
        mark.SetTarget(target);
        return &mark.Object();
    }
    GameObject* Blind(std::string_view /*path*/, Agent& target, float level) override {
        BlindEffectUI& darkness = View::Create<BlindEffectUI>(&Object());
        darkness.SetBlind(level);
        darkness.SetTarget(target);
        return &darkness.Object();
    }
    void Show(const EffectUIData& effect, const Vector3& at, GameObject* on) override {
        View::Create<SnipeShotEffectUI>(&Object()).Show(effect, at, on);
    }
};
REGISTER_COMPONENT(ScreenEffectsUI)

}  // namespace

}  // namespace Orvanta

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

// A picture that follows something in the level. It is destroyed when it is hidden.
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

// A picture at a place in the level, or on an object.
class SnipeShotEffectUI final : public EffectUIObject {
public:
    void Show(const EffectUIData& effect, const Vector3& at, GameObject* on) {
        _picture.Set(AtlasManager::GetSprite(effect.Path));
        const OnScreen middle(at), corner(at + effect.ParticleScale * 0.5f);
        Self().SetSize((corner.Point - middle.Point) * 2);
        _firstScale = middle.Scale;
        _end = Time().Now() + effect.LifeTime;
        _place = at;
        _follows = on;
        _on = on;
        Follow();
    }

private:
    void Follow() override {
        if (Time().Now() > _end || (_follows && !_on)) return Self().SetActive(false);
        if (_on) _place = _on->Position();
        const OnScreen seen(_place);
        Self().SetScreenPoint(seen.Point);
        Self().SetScale(seen.Scale / _firstScale);
    }

    Image _picture;
    BIND(_picture)

    Vector3 _place;
    float _firstScale = 1;
    Ref<GameObject> _on;
    bool _follows = false;
    double _end = 0;
};
REGISTER_COMPONENT(SnipeShotEffectUI)

// Base class of effects at the head of an agent. An effect ends with its buff, or when the agent dies.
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
        Place(OnScreen(body.Position() + Vector3{0, shape ? shape->Height() : 1}));
    }
    virtual void Place(const OnScreen& head) = 0;

    Ref<Agent> _targetAgent;
};

class BuffEffectUI final : public AgentEffectUI {
public:
    void SetPicture(std::string_view path) const { _picture.Set(AtlasManager::GetSprite(path)); }

private:
    void Place(const OnScreen& head) override {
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
        constexpr float widest = 768, narrowest = 256;
        const float size = Lerp(widest, narrowest, std::clamp(normalizedLevel, 0.f, 1.f));
        _blindRt.SetSize({size, size});
    }

private:
    void Place(const OnScreen& head) override { _blindRt.SetScreenPoint(head.Point); }

    Widget _blindRt;
    BIND(_blindRt)
};
REGISTER_COMPONENT(BlindEffectUI)

class ScreenEffectsUI final : public IBaseUI, ScreenEffectInterface {
    bool IsAlwaysThere() const override { return true; }
    void OnEnabled() override { ScreenEffects.Plug(*this); }
    void OnDisabled() override { ScreenEffects.Unplug(); }

    GameObject* Mark(std::string_view path, Agent& target) override {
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

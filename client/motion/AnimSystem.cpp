#include "client/motion/AnimSystem.h"
#include "client/values/MathPlus.h"
#include "engine/object/Clock.h"
#include "engine/object/Guard.h"
#include "engine/object/Service.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/text/Text.h"

namespace {
struct State {
    Ref<AnimSystem> instance;
};

template<class Part> Color TintOf(const Scenode& node) {
    const Ref<Part> part = node.Get<Part>();
    return part ? part->Tint() : Color();
}

/// The points beside the way, chosen if need be. A flat way stays flat.
std::vector<Vec3> ControlPoints(const BezierPath& path, Vec3 from, Vec3 to) {
    const size_t needed = static_cast<size_t>(path.type);
    if (needed == 0) return {};
    std::vector<Vec3> points = path.points;
    if (points.empty() && path.radii.empty())
        throw std::runtime_error("bezierInit(): v3Contral && floatContral == null");
    if (points.empty() && path.radii.size() >= needed)
        for (size_t i = 0; i < needed; ++i) {
            const Vec3 middle = needed == 1 ? (from + to) * 0.5f : i == 0 ? from : to;
            points.push_back(middle + Vector3Plus::InsideSphere() * path.radii[i]);
        }
    if (points.size() < needed) throw std::runtime_error(Str("a curved way needs ", needed, " points or radii"));
    points.resize(needed);
    if (from.z == to.z)
        for (Vec3& point : points) point.z = from.z;
    return points;
}

Vec3 PointOnPath(Vec3 from, Vec3 to, std::span<const Vec3> points, float part) {
    const float left = 1 - part;
    if (points.empty()) return from * left + to * part;
    if (points.size() == 1) return from * (left * left) + points[0] * (2 * left * part) + to * (part * part);
    return from * (left * left * left) + points[0] * (3 * left * left * part) + points[1] * (3 * left * part * part) +
           to * (part * part * part);
}
}

/// What one tween colours: its parts, each with the colour that it had before.
class AnimSystem::Painted {
public:
    template<class... Parts> static Painted Of(Scenode& node, bool withChildren) {
        Painted painted;
        (painted.Add<Parts>(node), ...);
        if (withChildren)
            node.EachBelow([&](Scenode& below) {
                if (&below != &node) (painted.Add<Parts>(below), ...);
            });
        return painted;
    }
    // A part that has been destroyed meanwhile is left out.
    void SetColor(Color color) const {
        for (const Entry& entry : m_entries)
            if (entry.part) entry.set(*entry.part, color);
    }
    void SetAlpha(float alpha) const {
        for (const auto& [part, set, old] : m_entries)
            if (part) set(*part, {old.r, old.g, old.b, alpha});
    }

private:
    struct Entry {
        Ref<Component> part;
        void (*set)(Component& part, Color color);
        Color old;
    };
    template<class Part> void Add(Scenode& node) {
        // A mask's picture is a shape: its opacity cuts what lies below.
        const auto components = node.Components();
        if (std::ranges::any_of(components, [](const auto& component) { return component->ClipsChildren(); })) return;
        for (const auto& component : components)
            if (Part* part = dynamic_cast<Part*>(component.get()))
                m_entries.push_back({part,
                                     [](Component& part, Color color) { static_cast<Part&>(part).SetTint(color); },
                                     part->Tint()});
    }
    std::vector<Entry> m_entries;
};

// One tween.

DESCRIBE(Seconds, seconds, unscaled)

void AnimData::ShowDebug() const {
    const Value now = ToValue(*this), fresh = ToValue(AnimData());
    for (const auto& [field, value] : now.Members())
        if (value != fresh[field]) Log::Info(field, ": ", WriteJson(fresh[field]), " -> ", WriteJson(value));
}

float AnimData::Part() const {
    if (m_totalTime.seconds > 0) return std::min(m_currentTime / m_totalTime.seconds, 1.0f);
    return m_delayTime > 0 ? 0 : 1;
}

template<class T> T AnimData::Between(T from, T to) const {
    if (m_back) std::swap(from, to);
    const auto mix = [this, part = Part()](float a, float b) { return Interpolate(m_curve, a, b, part); };
    if constexpr (std::is_same_v<T, float>)
        return mix(from, to);
    else if constexpr (std::is_same_v<T, Vec2>)
        return {mix(from.x, to.x), mix(from.y, to.y)};
    else if constexpr (std::is_same_v<T, Vec3>)
        return {mix(from.x, to.x), mix(from.y, to.y), mix(from.z, to.z)};
    else if constexpr (std::is_same_v<T, Quat>)
        return {mix(from.x, to.x), mix(from.y, to.y), mix(from.z, to.z), mix(from.w, to.w)};
    else
        return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
}

bool AnimData::Step() {
    const float passed = m_totalTime.unscaled ? Clock::UnscaledDelta() : Clock::Delta();
    if (m_isWanted && !m_isWanted()) return false;
    if (m_delayTime > 0) {
        const bool applied = Apply();
        m_delayTime -= passed;
        return applied;
    }
    m_currentTime += passed;
    if (!Apply()) return false;
    if (m_currentTime < m_totalTime.seconds) return true;
    ExecuteCallBack();
    return AnimReplayLogic();
}

bool AnimData::Apply() {
    try {
        const Scenery round(m_repeatType != RepeatType::Once && m_repeatCount == -1);
        if (m_targeted) static_cast<void>(*m_target);
        m_apply(*this);
        return true;
    } catch (const std::exception& failure) {
        // Windows often go while something in them still moves.
        const LogLevel level = m_targeted && !m_target ? LogLevel::Warning : LogLevel::Error;
        Log::Write(level, "AnimSystem Error ! ScenodeName: ", m_name, " Exception: ", failure.what());
        return false;
    }
}

void AnimData::ExecuteCallBack() {
    // Taken out for the call: a callback that stops its own tween "with callback" would otherwise call itself for ever.
    const CallBack<> callBack = std::exchange(m_callBack, nullptr);
    Guard(m_name, callBack);
    m_callBack = callBack;
}

bool AnimData::AnimReplayLogic() {
    if (m_repeatType == RepeatType::Once) return false;
    if (m_repeatType == RepeatType::PingPang && m_turns) m_back = !m_back;
    m_currentTime = 0;
    return m_repeatCount == -1 || --m_repeatCount > 0;
}

// The service.

AnimSystem& AnimSystem::GetInstance() {
    Ref<AnimSystem>& instance = Service<State>().instance;
    if (!instance) {
        Ref<Scenode> node = Scenode::FindActive("AnimSystem");
        if (!node) node = Scenode::Create("AnimSystem");
        instance = node->GetOrAdd<AnimSystem>();
    }
    return *instance;
}

void AnimSystem::OnFrame() {
    m_anims.Each(
        [this](AnimData& anim) {
            if (!anim.Step()) m_anims.Remove(anim);
        },
        LiveList<AnimData>::Newcomers::JoinIn);
}

template<class T> Ref<AnimData> AnimSystem::Run(Tween<T>& tween, std::function<void(const AnimData&)> apply) {
    AnimData anim;
    anim.m_target = tween.target;
    anim.m_targeted = static_cast<bool>(tween.target);
    anim.m_name = tween.target ? tween.target->Name() : "customMethod";
    anim.m_apply = std::move(apply);
    anim.m_callBack = std::move(tween.done);
    anim.m_totalTime = tween.time;
    anim.m_delayTime = tween.delay;
    anim.m_curve = tween.curve;
    anim.m_repeatType = tween.repeat;
    anim.m_repeatCount = tween.count;
    anim.m_turns = !std::is_same_v<T, Color> && !std::is_same_v<T, Quat>;
    return GetInstance().m_anims.Add(std::move(anim));
}

template<class T, class Set> Ref<AnimData> AnimSystem::Start(Tween<T>& tween, T from, Set set) {
    return Run(tween,
               [from, to = tween.to, set = std::move(set)](const AnimData& anim) { set(anim.Between(from, to)); });
}

Ref<AnimData> AnimSystem::Paint(Tween<Color>& tween, Color present, Painted painted) {
    const Color from = tween.from.value_or(present);
    painted.SetColor(from);
    return Start(tween, from, [painted = std::move(painted)](Color color) { painted.SetColor(color); });
}

Ref<AnimData> AnimSystem::Fade(Tween<float>& tween, float present, Painted painted) {
    const float from = tween.from.value_or(present);
    painted.SetAlpha(from);
    return Start(tween, from, [painted = std::move(painted)](float alpha) { painted.SetAlpha(alpha); });
}

Ref<AnimData> AnimSystem::WixelColor(Tween<Color> tween) {
    Scenode& node = *tween.target;
    return Paint(tween, TintOf<Graphic>(node), Painted::Of<Graphic>(node, tween.isChild.value_or(true)));
}

Ref<AnimData> AnimSystem::WixelAlpha(Tween<float> tween) {
    Scenode& node = *tween.target;
    return Fade(tween, TintOf<Graphic>(node).a, Painted::Of<Graphic>(node, tween.isChild.value_or(false)));
}

Ref<AnimData> AnimSystem::ColorTo(Tween<Color> tween) {
    Scenode& node = *tween.target;
    return Paint(tween, TintOf<SpriteRenderer>(node), Painted::Of<SpriteRenderer>(node, tween.isChild.value_or(true)));
}

Ref<AnimData> AnimSystem::AlphaTo(Tween<float> tween) {
    Scenode& node = *tween.target;
    return Fade(tween, TintOf<SpriteRenderer>(node).a,
                Painted::Of<SpriteRenderer, Text>(node, tween.isChild.value_or(true)));
}

Ref<AnimData> AnimSystem::WixelMove(Tween<Vec3> tween) {
    const Vec3 from = tween.from.value_or(UIRect::Get(*tween.target).AnchoredPosition());
    return Start(tween, from, [node = tween.target](Vec3 place) { UIRect::Get(*node).SetAnchoredPosition3D(place); });
}

Ref<AnimData> AnimSystem::WixelSizeDelta(Tween<Vec2> tween) {
    const Vec2 from = tween.from.value_or(UIRect::Get(*tween.target).SizeDelta());
    return Start(tween, from, [node = tween.target](Vec2 size) { UIRect::Get(*node).SetSizeDelta(size); });
}

Ref<AnimData> AnimSystem::Move(Tween<Vec3> tween, Ref<Scenode> follow) {
    Scenode& node = *tween.target;
    if (tween.isLocal)
        return Start(tween, tween.from.value_or(node.LocalPosition()),
                     [node = tween.target](Vec3 place) { node->SetLocalPosition(place); });
    const Vec3 from = tween.from.value_or(node.Position());
    if (!follow) return Start(tween, from, [node = tween.target](Vec3 place) { node->SetPosition(place); });
    return Run(tween, [node = tween.target, from, follow](const AnimData& anim) {
        node->SetPosition(anim.Between(from, follow->Position()));
    });
}

Ref<AnimData> AnimSystem::BezierMove(Tween<Vec3> tween, BezierPath path) {
    Scenode& node = *tween.target;
    const Vec3 from = tween.from.value_or(tween.isLocal ? node.LocalPosition() : node.Position());
    std::vector<Vec3> points;
    if (!Guard(node.Name(), [&] { points = ControlPoints(path, from, tween.to); })) return nullptr;
    return Run(tween,
               [node = tween.target, from, to = tween.to, points, isLocal = tween.isLocal](const AnimData& anim) {
                   const Vec3 place = anim.m_back ? PointOnPath(to, from, points, anim.Part())
                                                  : PointOnPath(from, to, points, anim.Part());
                   isLocal ? node->SetLocalPosition(place) : node->SetPosition(place);
               });
}

Ref<AnimData> AnimSystem::Rotate(Tween<Vec3> tween) {
    Scenode& node = *tween.target;
    const Vec3 from = tween.from.value_or(tween.isLocal ? node.LocalEuler() : node.Euler());
    return Start(tween, from, [node = tween.target, isLocal = tween.isLocal](Vec3 degrees) {
        isLocal ? node->SetLocalEuler(degrees) : node->SetEuler(degrees);
    });
}

Ref<AnimData> AnimSystem::Rotation(Tween<Quat> tween) {
    Scenode& node = *tween.target;
    const Quat from = tween.from.value_or(tween.isLocal ? node.LocalRotation() : node.Rotation());
    return Start(tween, from, [node = tween.target, isLocal = tween.isLocal](Quat turn) {
        isLocal ? node->SetLocalRotation(turn) : node->SetRotation(turn);
    });
}

Ref<AnimData> AnimSystem::Scale(Tween<Vec3> tween) {
    return Start(tween, tween.from.value_or(tween.target->LocalScale()),
                 [node = tween.target](Vec3 scale) { node->SetLocalScale(scale); });
}

Ref<AnimData> AnimSystem::Blink(Tween<float> tween) {
    return Run(tween, [node = tween.target, every = tween.to, left = 0.0f](const AnimData&) mutable {
        left -= Clock::Delta();
        if (left >= 0) return;
        left = every;
        node->SetActive(!node->IsActiveSelf());
    });
}

template<class T> Ref<AnimData> AnimSystem::Custom(const CallBack<T>& setter, Tween<T>& tween) {
    const Ref<AnimData> anim =
        Start(tween, tween.from.value_or(T()), [setter](T value) { Guard("tween", [&] { setter(value); }); });
    anim->m_isWanted = [setter] { return setter.IsLive(); };
    return anim;
}
Ref<AnimData> AnimSystem::CustomMethodToFloat(CallBack<float> setter, Tween<float> tween) {
    return Custom(setter, tween);
}
Ref<AnimData> AnimSystem::CustomMethodToVector2(CallBack<Vec2> setter, Tween<Vec2> tween) {
    return Custom(setter, tween);
}
Ref<AnimData> AnimSystem::CustomMethodToVector3(CallBack<Vec3> setter, Tween<Vec3> tween) {
    return Custom(setter, tween);
}
Ref<AnimData> AnimSystem::CustomMethodToVector4(CallBack<Color> setter, Tween<Color> tween) {
    return Custom(setter, tween);
}

template<class Which> void AnimSystem::Stop(Which which, bool isCallBack) {
    m_anims.Each([&](AnimData& anim) {
        if (!which(anim)) return;
        m_anims.Remove(anim);
        if (isCallBack) anim.ExecuteCallBack();
    });
}

void AnimSystem::StopAnim(Ref<Scenode> target, bool isCallBack) {
    if (target) GetInstance().Stop([&](const AnimData& anim) { return anim.m_target == target; }, isCallBack);
}

void AnimSystem::StopAnim(Ref<AnimData> anim, bool isCallBack) {
    if (anim) GetInstance().Stop([wanted = anim.Get()](const AnimData& other) { return &other == wanted; }, isCallBack);
}

void AnimSystem::FinishAnim(Ref<AnimData> anim) {
    if (!anim) return;
    anim->m_delayTime = 0;
    anim->m_currentTime = anim->m_totalTime.seconds;
    anim->Apply();
    StopAnim(anim, true);
}

void AnimSystem::ClearAllAnim(bool isCallBack) {
    const auto any = [](const AnimData&) { return true; };
    GetInstance().Stop(any, isCallBack);
    GetInstance().Stop(any, false); // what those calls have started
}

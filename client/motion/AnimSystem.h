#pragma once
#include "client/events/Callbacks.h"
#include "client/motion/InterpType.h"
#include "engine/object/Component.h"
#include "engine/object/LiveList.h"

/// What happens at the end of a tween. `PingPang` goes back and forth; colours and turns start over instead.
enum class RepeatType { Once, Loop, PingPang };
DESCRIBE_ENUM(RepeatType, Once, Loop, PingPang)

/// A change of something over time. What a caller leaves out stands here.
template<class T> struct Tween {
    Ref<Scenode> target;
    std::optional<T> from; // none: as it is now
    T to{};
    Seconds time = 0.5f;
    float delay = 0; // the target is held at its start meanwhile
    InterpType curve = InterpType::Default;
    std::optional<bool> isChild; // colours and opacity: with all below it, as everything but `WixelAlpha` does anyway
    bool isLocal = true;         // places and turns: seen from the parent, not from the world
    RepeatType repeat = RepeatType::Once;
    int count = -1;  // how often, if it repeats; -1 is for ever
    CallBack<> done; // at every end
};

enum class PathType { Line, Bezier2, Bezier3 };
/// A curved way: one point beside it for `Bezier2`, two for `Bezier3`. Instead of points there may be radii, within
/// which they are chosen by chance.
struct BezierPath {
    std::vector<Vec3> points;
    std::vector<float> radii;
    PathType type = PathType::Bezier2;
};

/// A running tween. Handles to it test as none once it has come to its last end.
class AnimData : public Tracked {
public:
    /// Logs what is not as in a new one.
    void ShowDebug() const;

private:
    friend class AnimSystem;
    SETTINGS(AnimData, m_name, m_totalTime, m_delayTime, m_currentTime, m_curve, m_repeatType, m_repeatCount, m_back)
    bool Step(); // whether it goes on
    bool Apply();
    void ExecuteCallBack();
    bool AnimReplayLogic();
    float Part() const;
    template<class T> T Between(T from, T to) const;

    Ref<Scenode> m_target;
    bool m_targeted = false;
    std::string m_name;
    std::function<void(const AnimData&)> m_apply;
    std::function<bool()> m_isWanted; // none: as long as its target is there
    CallBack<> m_callBack;
    Seconds m_totalTime = 0;
    float m_delayTime = 0, m_currentTime = 0;
    InterpType m_curve{};
    RepeatType m_repeatType{};
    int m_repeatCount = -1;
    bool m_turns = false, m_back = false; // swaps start and end at each `PingPang`; has them swapped now
};

/// Moves, turns, sizes, fades and colours things over time.
///
///     AnimSystem::WixelAlpha({.target = panel, .from = 0, .to = 1});
///     AnimSystem::WixelMove({.target = title, .to = {0, 50}, .time = 0.2f, .curve = InterpType::OutBack, .done = …});
///
/// Two tweens on one object may run together; the later one has the last word in each frame.
class AnimSystem : public Component {
public:
    // Interface objects: tint and opacity of their pictures and texts, anchored position, size beyond the anchors.
    static Ref<AnimData> WixelColor(Tween<Color> tween);
    static Ref<AnimData> WixelAlpha(Tween<float> tween);
    static Ref<AnimData> WixelMove(Tween<Vec3> tween);
    static Ref<AnimData> WixelSizeDelta(Tween<Vec2> tween);

    // Objects in the world: their sprites and texts.
    static Ref<AnimData> ColorTo(Tween<Color> tween);
    static Ref<AnimData> AlphaTo(Tween<float> tween);

    // Any object. In world space a move may follow another object in place of `to`.
    static Ref<AnimData> Move(Tween<Vec3> tween, Ref<Scenode> follow = {});
    static Ref<AnimData> BezierMove(Tween<Vec3> tween, BezierPath path);
    static Ref<AnimData> Rotate(Tween<Vec3> tween); // degrees about each axis
    static Ref<AnimData> Rotation(Tween<Quat> tween);
    static Ref<AnimData> Scale(Tween<Vec3> tween);
    /// Switches the object off and on, every `to` seconds.
    static Ref<AnimData> Blink(Tween<float> tween);

    // Anything else; the target may be left out.
    static Ref<AnimData> CustomMethodToFloat(CallBack<float> setter, Tween<float> tween);
    static Ref<AnimData> CustomMethodToVector2(CallBack<Vec2> setter, Tween<Vec2> tween);
    static Ref<AnimData> CustomMethodToVector3(CallBack<Vec3> setter, Tween<Vec3> tween);
    static Ref<AnimData> CustomMethodToVector4(CallBack<Color> setter, Tween<Color> tween);

    /// Stops all tweens of the object where they are.
    static void StopAnim(Ref<Scenode> target, bool isCallBack = false);
    static void StopAnim(Ref<AnimData> anim, bool isCallBack = false);
    /// Goes to the end at once, whether it repeats or not.
    static void FinishAnim(Ref<AnimData> anim);
    /// Stops every tween of the client.
    static void ClearAllAnim(bool isCallBack = false);

private:
    static AnimSystem& GetInstance();
    class Painted;
    static Ref<AnimData> Paint(Tween<Color>& tween, Color present, Painted painted);
    static Ref<AnimData> Fade(Tween<float>& tween, float present, Painted painted);
    template<class T> static Ref<AnimData> Run(Tween<T>& tween, std::function<void(const AnimData&)> apply);
    template<class T, class Set> static Ref<AnimData> Start(Tween<T>& tween, T from, Set set);
    template<class T> static Ref<AnimData> Custom(const CallBack<T>& setter, Tween<T>& tween);
    template<class Which> void Stop(Which which, bool isCallBack);
    void OnFrame() override;

    LiveList<AnimData> m_anims;
};

#pragma once
#include "client/motion/AnimSystem.h"
#include "client/ui/UIWindowBase.h"

/// A base for windows that fade in and out. Only the picture on the window's own object fades, which is its veil.
/// Several samples are nothing more than a template of this class.
class SampleWindow : public UIWindowBase {
protected:
    Routine EnterAnim() override;
    Routine ExitAnim() override;

    /// Until it has come to its end, or was stopped.
    static Routine Ended(Ref<AnimData> anim);
    /// Fades the veil, from where it is unless `from` says otherwise.
    Ref<AnimData> Fade(std::optional<float> from, float to, float seconds = 0.5f);
    /// Moves one of its objects to an anchored position.
    Ref<AnimData> Slide(Scenode& node, Vec3 from, Vec3 to, float seconds = 0.5f,
                        InterpType curve = InterpType::Default);
};

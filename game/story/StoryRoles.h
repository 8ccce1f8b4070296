#pragma once
#include "client/motion/FrameAnim.h"
#include "engine/ui/Image.h"
#include <map>
#include <vector>

struct func_roleCSVData;

/// The figures on a story's stage, each known by its picture's number. They stand on the stage's lower edge.
class StoryRoles {
public:
    /// With `canBlink`, those blink that have pictures of their eyes.
    StoryRoles(Ref<Scenode> stage, bool canBlink) : m_stage(std::move(stage)), m_canBlink(canBlink) {}

    /// Puts the figures that the rows name in their places. A new one is hidden until an effect shows it.
    void Place(const std::vector<const func_roleCSVData*>& rows);
    /// Runs the effects that belong to a pass. Returns whether a move or a fade has begun that the next pass waits for.
    bool Play(const std::vector<const func_roleCSVData*>& rows, int pass);
    /// Draws the speaker in front of the others, and the others darker. 0 darkens nobody.
    void Light(int speaker);
    /// Once a frame.
    void Blink();
    void Clear();

private:
    bool Play(Image& role, const func_roleCSVData& row, int pass, int effect);

    Ref<Scenode> m_stage;
    const bool m_canBlink;
    std::map<int, Ref<Image>> m_roles;
    std::vector<FrameAnim> m_eyes;
};

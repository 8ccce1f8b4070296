#pragma once
#include "client/motion/FrameAnim.h"
#include "engine/ui/Image.h"
#include <map>
#include <vector>

struct func_roleCSVData;

/// The figures on a story's stage, each known by its picture's number. They stand on the stage's lower edge.
class StoryRoles {
public:
    /// Some can blink, if they are to.
    StoryRoles(Ref<Scenode> stage, bool canBlink) : m_stage(std::move(stage)), m_canBlink(canBlink) {}

    /// Puts everybody whom the rows name in his place. Who is new stays out of sight until an effect shows him.
    void Place(const std::vector<const func_roleCSVData*>& rows);
    /// Runs the effects that belong to a pass. Answers whether a move or a fade has begun that the next pass waits for.
    bool Play(const std::vector<const func_roleCSVData*>& rows, int pass);
    /// The speaker steps to the front, and everybody else into the shade; 0 leaves all where they are, in the light.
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
